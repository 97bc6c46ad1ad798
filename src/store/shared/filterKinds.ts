import { REFINE_DETAILS_SCREENS as PANES } from '@/constants/sortAndRefine';
import type { PendingChoices, RefineFilter, RefineFilterPayload, RefineType } from '../types';

/** The records that hold a list's filters. Each has its own field names for the different kinds of choices. */
type Places = {
  /** On the Refine screen, before "Filter" is pressed. */
  ticked: PendingChoices;
  /** Applied on a page. */
  applied: RefineFilter;
  /** On the way from the screen to the page, and to the server. */
  sent: RefineFilterPayload;
};

type FilterKind = { [Place in keyof Places]: keyof Places[Place] & string } & {
  /** The pane that offers it. Both ends of a range share one. */
  pane: RefineType;
  /** The value while nothing is chosen. */
  none: unknown;
};

/** Every kind of filter. The names match those in the stores and in stored records. */
const FILTER_KINDS = {
  services: {
    pane: PANES.STREAMING_SERVICES,
    ticked: 'selectedStreamingServices',
    applied: 'streamingServices',
    sent: 'filterByStreamingServices',
    none: [],
  },
  languages: {
    pane: PANES.LANGUAGES,
    ticked: 'selectedLanguages',
    applied: 'filteredLanguages',
    sent: 'filterByLanguages',
    none: [],
  },
  genres: {
    pane: PANES.GENRE,
    ticked: 'selectedGenres',
    applied: 'filteredGenres',
    sent: 'filterByGenres',
    none: [],
  },
  prices: {
    pane: PANES.FREE_OR_PAID,
    ticked: 'selectedPrices',
    applied: 'filteredByPrices',
    sent: 'filterByPrices',
    none: [],
  },
  qualities: {
    pane: PANES.QUALITY,
    ticked: 'selectedQualitys',
    applied: 'filteredQualitys',
    sent: 'filteredByQualitys',
    none: [],
  },
  runtime: {
    pane: PANES.RUNTIME_MINUTES,
    ticked: 'selectedRuntime',
    applied: 'filteredRuntime',
    sent: 'filteredByRuntime',
    none: {},
  },
  contentRatings: {
    pane: PANES.CONTENT_RATINGS,
    ticked: 'selectedCertifications',
    applied: 'filteredCertifications',
    sent: 'filteredByCertifications',
    none: [],
  },
  contentType: {
    pane: PANES.CONTENT_TYPE,
    ticked: 'selectedContentTypes',
    applied: 'filteredContentTypes',
    sent: 'filteredByContentTypes',
    none: [],
  },
  releaseYears: {
    pane: PANES.RELEASE_YEAR,
    ticked: 'selectedReleaseYears',
    applied: 'filteredReleaseYears',
    sent: 'filterByReleaseYears',
    none: [],
  },
  ratingFrom: {
    pane: PANES.RATING,
    ticked: 'selectedStrimzoRatingFrom',
    applied: 'filteredStrimzoRatingFrom',
    sent: 'filterStrimzoRatingFrom',
    none: 0,
  },
  ratingTo: {
    pane: PANES.RATING,
    ticked: 'selectedStrimzoRatingTo',
    applied: 'filteredStrimzoRatingTo',
    sent: 'filterStrimzoRatingTo',
    none: 10,
  },
} satisfies Record<string, FilterKind>;

const KINDS: FilterKind[] = Object.values(FILTER_KINDS);

const valueOf = (record: object, name: string) => (record as Record<string, unknown>)[name];

/** Renames the choices for another record. Missing ones stay undefined. */
export const convertChoices = <From extends keyof Places, To extends keyof Places>(
  record: Places[From],
  from: From,
  to: To,
): Places[To] =>
  Object.fromEntries(KINDS.map((kind) => [kind[to], valueOf(record, kind[from])])) as Places[To];

/** The choices of a page, ready to send, with "none" where nothing is chosen. */
export const choicesToSend = <From extends keyof Places>(
  record: Places[From],
  from: From,
): RefineFilterPayload =>
  Object.fromEntries(KINDS.map((kind) => [kind.sent, valueOf(record, kind[from]) ?? kind.none]));

export const NO_CHOICES: RefineFilterPayload = choicesToSend({}, 'sent');

export const getClearedChoices = (pane: RefineType): PendingChoices =>
  Object.fromEntries(KINDS.filter((kind) => kind.pane === pane).map(({ ticked, none }) => [ticked, none]));

/** The field with the ticks of a pane. */
export const getTickedField = (pane: RefineType) => KINDS.find((kind) => kind.pane === pane)!.ticked;

/** The panes with a choice that filters the list. Empty arrays and objects don't count. */
export function getActiveFilterPanes<From extends keyof Places>(
  record: Places[From],
  from: From,
): RefineType[] {
  const isChosen = (kind: FilterKind) => {
    const value = valueOf(record, kind[from]) ?? kind.none;
    return typeof value === 'object' ? Object.keys(value!).length > 0 : value !== kind.none;
  };
  return [...new Set(KINDS.filter(isChosen).map(({ pane }) => pane))];
}
