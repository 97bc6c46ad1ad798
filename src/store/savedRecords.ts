import {
  genreRecord,
  languageRecord,
  personRecord,
  searchResultRecord,
  serviceRecord,
  titleRecord,
} from '@/constants/records';
import {
  anything,
  flag,
  isRecord,
  listOf,
  number,
  record,
  recordOf,
  text,
  type Shape,
} from '@/constants/shapes';
import { logIfBug } from '@/utils/caughtErrors';

const titles = listOf(titleRecord);
const userProfile = record({
  likedMoviesOrShows: titles,
  hiddenMoviesOrShows: titles,
  actualData: titles,
});

const choices = record({
  selectedLanguages: listOf(languageRecord),
  selectedProviders: listOf(serviceRecord),
  selectedGenres: listOf(genreRecord),
  selectedCasts: listOf(personRecord),
  selectedCrews: listOf(record({ _id: text, crew: text }, 'crew')),
  likedMoviesOrShows: titles,
  dislikedMoviesOrShows: titles,
});

/** Stored records that contain lists, keyed by the name they're stored under. */
const SHAPES: Record<string, Shape<unknown>> = {
  likeMovie: record({ likeorShowMovie: titles }),
  movieOrShowWatchList: record({ MovieOrShowWatclist: titles }),
  userDataReducer: record({ userData: userProfile }),
  userProfile,
  watchlist: record({ data: titles }),
  guestTitles: record({ watchlist: titles, liked: titles, hidden: titles }),
  searchResults: record({ recentHistory: listOf(searchResultRecord) }),
  languages: choices,
  ottProviders: choices,
  onboardGenres: choices,
  onboardCasts: choices,
  onboardCrews: choices,
  onboardingMovies: choices,
  choiceNotes: record({ holder: text, readAt: number, isStored: flag, unsent: recordOf(choices) }),
};

/** The shape of a single field, derived from its initial value. */
const shapeLike = (atStart: unknown): Shape<unknown> =>
  ({ string: text, number, boolean: flag })[typeof atStart as string] ?? anything;

/**
 * Converts a stored record to the current shape. Missing fields and those in another form get their initial values.
 * Everything else stays as stored.
 */
export function toCurrentShape<Value>(atStart: Value, kept: unknown): Value {
  if (Array.isArray(atStart)) return (Array.isArray(kept) ? kept : atStart) as Value;
  if (!isRecord(atStart)) return (shapeLike(atStart)(kept) ?? atStart) as Value;
  if (!isRecord(kept)) return atStart;
  const known = Object.keys(atStart).map((key) => [key, toCurrentShape(atStart[key], kept[key])]);
  return { ...kept, ...Object.fromEntries(known) };
}

/**
 * Merges a stored value into the current one. Whatever hasn't changed since the start gets the stored value. In lists,
 * new entries come first.
 */
export function mergeSaved(atStart: unknown, now: unknown, kept: unknown): unknown {
  if (now === atStart) return kept;
  if (Array.isArray(now) && Array.isArray(kept)) {
    const ids = now.map(idOf);
    return [...now, ...kept.filter((entry) => !ids.includes(idOf(entry)))];
  }
  if (!isRecord(atStart) || !isRecord(now) || !isRecord(kept)) return now;
  const fields = Object.keys(kept).map((key) => [key, mergeSaved(atStart[key], now[key], kept[key])]);
  return { ...now, ...Object.fromEntries(fields) };
}
const idOf = (entry: unknown) => (isRecord(entry) ? (entry._id ?? entry.id) : entry);

/** Parses a stored record. Returns undefined if it can't be read. */
export function parseSavedRecord(name: string, kept: string | null | undefined): unknown {
  try {
    const value: unknown = kept ? JSON.parse(kept) : undefined;
    return Object.hasOwn(SHAPES, name) ? SHAPES[name](value) : value;
  } catch (error) {
    logIfBug(error);
    return undefined;
  }
}
