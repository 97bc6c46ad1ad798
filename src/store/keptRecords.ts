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
import { noteCaught } from '@/utils/caught';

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

/** The kept records with lists in them, by the name under which either store keeps them. */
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

/** The shape of a single field, by what stands there at a first start. */
const fieldLike = (atStart: unknown): Shape<unknown> =>
  ({ string: text, number, boolean: flag })[typeof atStart as string] ?? anything;

/**
 * A record that an earlier run has kept, in today's shape: what it lacks, or holds in another form, is as at a first
 * start. Everything else stays as it was kept.
 */
export function inTodaysShape<Value>(atStart: Value, kept: unknown): Value {
  if (Array.isArray(atStart)) return (Array.isArray(kept) ? kept : atStart) as Value;
  if (!isRecord(atStart)) return (fieldLike(atStart)(kept) ?? atStart) as Value;
  if (!isRecord(kept)) return atStart;
  const known = Object.keys(atStart).map((key) => [key, inTodaysShape(atStart[key], kept[key])]);
  return { ...kept, ...Object.fromEntries(known) };
}

/** What nobody has changed since the start is as the last run has left it. A list has what came to it first. */
export function withKept(atStart: unknown, now: unknown, kept: unknown): unknown {
  if (now === atStart) return kept;
  if (Array.isArray(now) && Array.isArray(kept)) {
    const ids = now.map(idOf);
    return [...now, ...kept.filter((entry) => !ids.includes(idOf(entry)))];
  }
  if (!isRecord(atStart) || !isRecord(now) || !isRecord(kept)) return now;
  const fields = Object.keys(kept).map((key) => [key, withKept(atStart[key], now[key], kept[key])]);
  return { ...now, ...Object.fromEntries(fields) };
}
const idOf = (entry: unknown) => (isRecord(entry) ? (entry._id ?? entry.id) : entry);

/** What the text that was kept under a name says, or nothing when it cannot be read. */
export function readKept(name: string, kept: string | null | undefined): unknown {
  try {
    const value: unknown = kept ? JSON.parse(kept) : undefined;
    return Object.hasOwn(SHAPES, name) ? SHAPES[name](value) : value;
  } catch (error) {
    noteCaught(error);
    return undefined;
  }
}
