import { formatCertifications } from '@/components/title/facts/factText';
import { getPlainText } from '@/components/title/facts/synopsisText';
import type { PageParams } from '@/constants/pageParams';
import type { SportsRecord } from '@/constants/records';
import type { QueryParams } from '@/utils/buildUrl';

type SportsParams = Partial<PageParams['SportsDetail'] & PageParams['MatchDetailScreen']>;

/** How tournament and match pages differ. `SportsPageContent` renders both. */
export type SportsPage = {
  route: 'SportsDetail' | 'MatchDetailScreen';
  getId(params: SportsParams): string;
  /** The path for `sendSportsRequest`. */
  detailsRequestPath: string;
  /** Returns the query for the highlights. Undefined if the record lacks the IDs for it. */
  getHighlightsQuery(record: SportsRecord): QueryParams | undefined;

  /** Whether to report visits from push notifications and links. */
  shouldReportNotificationVisits: boolean;

  // The content of the page
  /** `card` is the record of the card that the user tapped, if any. */
  getName(record: SportsRecord, card?: SportsRecord): string | undefined;
  getImageUrl(record: SportsRecord): string | undefined;
  getSynopsis(record: SportsRecord): string;
  getLanguages(record: SportsRecord): (string | undefined)[];
  getCertifications(record: SportsRecord): string;
  /** Returns the match whose services the page lists: the match itself or, for a tournament, its first match. */
  getMatchToWatch(record: SportsRecord): SportsRecord | undefined;
};

/** All links to a match end with its ID. */
const getLastSegment = (link: string) => link.split('/').filter(Boolean).at(-1) ?? '';

export const TOURNAMENT_PAGE: SportsPage = {
  route: 'SportsDetail',
  getId: ({ item }) => item?.strimzo_id ?? '',
  detailsRequestPath: 'details',
  getHighlightsQuery: ({ _id }) => (_id ? { tournament_id: _id } : undefined),
  shouldReportNotificationVisits: false,

  getName: ({ name }) => name,
  getImageUrl: ({ backdrop_url }) => backdrop_url,
  getSynopsis: ({ short_synopsis, full_synopsis }) => getPlainText(short_synopsis || full_synopsis),
  getLanguages: ({ primary_language }) => [primary_language?.name],
  getCertifications: ({ matches }) => formatCertifications(matches?.[0] ?? {}),
  getMatchToWatch: ({ matches }) => matches?.[0],
};

export const MATCH_PAGE: SportsPage = {
  route: 'MatchDetailScreen',
  getId: ({ seoUrl, strimzo_id, item }) =>
    (seoUrl ? getLastSegment(seoUrl) : strimzo_id) || item?.strimzo_id || '',
  detailsRequestPath: 'sports-details/',
  getHighlightsQuery: ({ tournament, strimzo_id }) =>
    tournament?._id || strimzo_id ? { tournament_id: tournament?._id, strimzo_id } : undefined,
  shouldReportNotificationVisits: true,

  getName: ({ name }, card) => card?.name ?? name,
  getImageUrl: ({ backdrops, posters }) => backdrops?.[0]?.url ?? posters?.[0],
  getSynopsis: ({ full_synopsis, short_synopsis }) => getPlainText(full_synopsis || short_synopsis),
  getLanguages({ other_languages = [], primary_language }) {
    const languages = other_languages.map(({ name }) => name).filter(Boolean);
    return languages.length > 0 ? languages : [primary_language?.name];
  },
  getCertifications: formatCertifications,
  getMatchToWatch: (match) => match,
};
