import {
  genreRecord,
  languageRecord,
  personRecord,
  searchResultRecord,
  catalogueServiceRecord,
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
  selectedProviders: listOf(catalogueServiceRecord),
  selectedGenres: listOf(genreRecord),
  selectedCasts: listOf(personRecord),
  selectedCrews: listOf(record({ _id: text, crew: text }, 'crew')),
  likedMoviesOrShows: titles,
  dislikedMoviesOrShows: titles,
});

/** The shapes of saved records that contain lists, keyed by storage key or slice name. */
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
const getFieldShape = (initial: unknown): Shape<unknown> =>
  ({ string: text, number, boolean: flag })[typeof initial as string] ?? anything;

/**
 * Converts a saved record to the current shape. Missing fields and fields of the wrong type get their initial values.
 * Everything else stays as saved.
 */
export function toCurrentShape<Value>(initial: Value, saved: unknown): Value {
  if (Array.isArray(initial)) return (Array.isArray(saved) ? saved : initial) as Value;
  if (!isRecord(initial)) return (getFieldShape(initial)(saved) ?? initial) as Value;
  if (!isRecord(saved)) return initial;
  const fields = Object.keys(initial).map((key) => [key, toCurrentShape(initial[key], saved[key])]);
  return { ...saved, ...Object.fromEntries(fields) };
}

/**
 * Merges a saved value into the current one. Whatever hasn't changed since the app started gets the saved value. In
 * lists, new entries come first.
 */
export function mergeSaved(initial: unknown, current: unknown, saved: unknown): unknown {
  if (current === initial) return saved;
  if (Array.isArray(current) && Array.isArray(saved)) {
    const currentIds = current.map(getId);
    return [...current, ...saved.filter((entry) => !currentIds.includes(getId(entry)))];
  }
  if (!isRecord(initial) || !isRecord(current) || !isRecord(saved)) return current;
  const fields = Object.keys(saved).map((key) => [key, mergeSaved(initial[key], current[key], saved[key])]);
  return { ...current, ...Object.fromEntries(fields) };
}
const getId = (entry: unknown) => (isRecord(entry) ? (entry._id ?? entry.id) : entry);

/** Parses a saved record. Returns undefined if there is none, or if it isn't valid JSON of the expected type. */
export function parseSavedRecord(name: string, savedText: string | null | undefined): unknown {
  try {
    const value: unknown = savedText ? JSON.parse(savedText) : undefined;
    return Object.hasOwn(SHAPES, name) ? SHAPES[name](value) : value;
  } catch (error) {
    logIfBug(error);
    return undefined;
  }
}
