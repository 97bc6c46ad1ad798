import { REFINE_DETAILS_SCREENS as PANES } from '@/constants/sortAndRefine';
import type { PendingChoices, RefineFilter, RefineFilterPayload, RefineType } from '../types';

/** The records that hold a list's filters. Each has its own field names for the different kinds of choices. */
type FilterRecords = {
  /** Selected on the Refine screen. Applied when the user taps "Filter". */
  pending: PendingChoices;
  /** Applied on a page. */
  applied: RefineFilter;
  /** Sent from the Refine screen to the page, and from there to the server. */
  sent: RefineFilterPayload;
};

type FilterKind = { [Name in keyof FilterRecords]: keyof FilterRecords[Name] & string } & {
  /** The pane with these options. The two ends of the rating range share a pane. */
  pane: RefineType;
  /** The value while nothing is chosen. */
  defaultValue: unknown;
};

/** Every kind of filter, with its field names in the stores and actions. */
const FILTER_KINDS = {
  services: {
    pane: PANES.STREAMING_SERVICES,
    pending: 'selectedStreamingServices',
    applied: 'streamingServices',
    sent: 'filterByStreamingServices',
    defaultValue: [],
  },
  languages: {
    pane: PANES.LANGUAGES,
    pending: 'selectedLanguages',
    applied: 'filteredLanguages',
    sent: 'filterByLanguages',
    defaultValue: [],
  },
  genres: {
    pane: PANES.GENRE,
    pending: 'selectedGenres',
    applied: 'filteredGenres',
    sent: 'filterByGenres',
    defaultValue: [],
  },
  prices: {
    pane: PANES.FREE_OR_PAID,
    pending: 'selectedPrices',
    applied: 'filteredByPrices',
    sent: 'filterByPrices',
    defaultValue: [],
  },
  qualities: {
    pane: PANES.QUALITY,
    pending: 'selectedQualitys',
    applied: 'filteredQualitys',
    sent: 'filteredByQualitys',
    defaultValue: [],
  },
  runtime: {
    pane: PANES.RUNTIME_MINUTES,
    pending: 'selectedRuntime',
    applied: 'filteredRuntime',
    sent: 'filteredByRuntime',
    defaultValue: {},
  },
  contentRatings: {
    pane: PANES.CONTENT_RATINGS,
    pending: 'selectedCertifications',
    applied: 'filteredCertifications',
    sent: 'filteredByCertifications',
    defaultValue: [],
  },
  contentType: {
    pane: PANES.CONTENT_TYPE,
    pending: 'selectedContentTypes',
    applied: 'filteredContentTypes',
    sent: 'filteredByContentTypes',
    defaultValue: [],
  },
  releaseYears: {
    pane: PANES.RELEASE_YEAR,
    pending: 'selectedReleaseYears',
    applied: 'filteredReleaseYears',
    sent: 'filterByReleaseYears',
    defaultValue: [],
  },
  ratingFrom: {
    pane: PANES.RATING,
    pending: 'selectedStrimzoRatingFrom',
    applied: 'filteredStrimzoRatingFrom',
    sent: 'filterStrimzoRatingFrom',
    defaultValue: 0,
  },
  ratingTo: {
    pane: PANES.RATING,
    pending: 'selectedStrimzoRatingTo',
    applied: 'filteredStrimzoRatingTo',
    sent: 'filterStrimzoRatingTo',
    defaultValue: 10,
  },
} satisfies Record<string, FilterKind>;

const KINDS: FilterKind[] = Object.values(FILTER_KINDS);

const getValue = (record: object, name: string) => (record as Record<string, unknown>)[name];

/** Converts choices to another record's field names. Missing choices stay undefined. */
export const convertChoices = <From extends keyof FilterRecords, To extends keyof FilterRecords>(
  record: FilterRecords[From],
  { from, to }: { from: From; to: To },
): FilterRecords[To] =>
  Object.fromEntries(KINDS.map((kind) => [kind[to], getValue(record, kind[from])])) as FilterRecords[To];

/** Converts choices to the `sent` record, with default values where nothing is chosen. */
export const getChoicesToSend = <From extends keyof FilterRecords>(
  record: FilterRecords[From],
  from: From,
): RefineFilterPayload =>
  Object.fromEntries(KINDS.map((kind) => [kind.sent, getValue(record, kind[from]) ?? kind.defaultValue]));

export const NO_REFINE_CHOICES: RefineFilterPayload = getChoicesToSend({}, 'sent');

export const getClearedChoices = (pane: RefineType): PendingChoices =>
  Object.fromEntries(
    KINDS.filter((kind) => kind.pane === pane).map(({ pending, defaultValue }) => [pending, defaultValue]),
  );

/** Returns the name of the field with the pane's pending choices. For ratings, that's the lower end of the range. */
export const getPendingField = (pane: RefineType) => KINDS.find((kind) => kind.pane === pane)!.pending;

/** Returns the panes whose choices filter the list. Empty arrays and objects don't count. */
export function getActiveFilterPanes<From extends keyof FilterRecords>(
  record: FilterRecords[From],
  from: From,
): RefineType[] {
  const isChosen = (kind: FilterKind) => {
    const value = getValue(record, kind[from]) ?? kind.defaultValue;
    return typeof value === 'object' ? Object.keys(value!).length > 0 : value !== kind.defaultValue;
  };
  return [...new Set(KINDS.filter(isChosen).map(({ pane }) => pane))];
}
