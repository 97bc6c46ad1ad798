import { formatCertifications } from '@/components/title/facts/factTexts';
import { getPlainSynopsis } from '@/components/title/facts/synopsisText';
import type { PageParams } from '@/constants/pageParams';
import type { SportsRecord } from '@/constants/records';
import type { QueryRecord } from '@/utils/encode';

type SportsParams = Partial<PageParams['SportsDetail'] & PageParams['MatchDetailScreen']>;

/** Tournaments and matches share one page. These are the differences. */
export type SportsPage = {
  route: 'SportsDetail' | 'MatchDetailScreen';
  idOf(params: SportsParams): string;
  detailsPath: string;
  /** Returns the query for the highlights. Undefined if the event lacks the IDs for it. */
  highlightsOf(event: SportsRecord): QueryRecord | undefined;

  /** Whether to report visits from push notifications and links. */
  reportsNotificationVisits: boolean;

  // What it shows
  nameOf(event: SportsRecord, card?: SportsRecord): string | undefined;
  pictureOf(event: SportsRecord): string | undefined;
  synopsisOf(event: SportsRecord): string;
  languagesOf(event: SportsRecord): (string | undefined)[];
  certificatesOf(event: SportsRecord): string;
  /** The record that says which services show the event. */
  shownBy(event: SportsRecord): SportsRecord | undefined;
};

/** Links end with the ID of the match, whatever they start with. */
const lastPart = (link: string) => link.split('/').filter(Boolean).at(-1) ?? '';

export const TOURNAMENT_PAGE: SportsPage = {
  route: 'SportsDetail',
  idOf: ({ item }) => item?.strimzo_id ?? '',
  detailsPath: 'details',
  highlightsOf: ({ _id }) => (_id ? { tournament_id: _id } : undefined),
  reportsNotificationVisits: false,

  nameOf: ({ name }) => name,
  pictureOf: ({ backdrop_url }) => backdrop_url,
  synopsisOf: ({ short_synopsis, full_synopsis }) => getPlainSynopsis(short_synopsis || full_synopsis),
  languagesOf: ({ primary_language }) => [primary_language?.name],
  certificatesOf: ({ matches }) => formatCertifications(matches?.[0] ?? {}),
  shownBy: ({ matches }) => matches?.[0],
};

export const MATCH_PAGE: SportsPage = {
  route: 'MatchDetailScreen',
  idOf: ({ seoUrl, strimzo_id, item }) => (seoUrl ? lastPart(seoUrl) : strimzo_id) || item?.strimzo_id || '',
  detailsPath: 'sports-details/',
  highlightsOf: ({ tournament, strimzo_id }) =>
    tournament?._id || strimzo_id ? { tournament_id: tournament?._id, strimzo_id } : undefined,
  reportsNotificationVisits: true,

  nameOf: ({ name }, card) => card?.name ?? name,
  pictureOf: ({ backdrops, posters }) => backdrops?.[0]?.url ?? posters?.[0],
  synopsisOf: ({ full_synopsis, short_synopsis }) => getPlainSynopsis(full_synopsis || short_synopsis),
  languagesOf({ other_languages = [], primary_language }) {
    const others = other_languages.map(({ name }) => name).filter(Boolean);
    return others.length > 0 ? others : [primary_language?.name];
  },
  certificatesOf: formatCertifications,
  shownBy: (match) => match,
};
