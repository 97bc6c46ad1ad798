import type { TitlePreferenceBody } from '@/api/corvidApi';
import type { TitleRecord } from '@/constants/records';
import { deviceInfo } from '@/platform/deviceInfo';
import { getTitleId } from '@/utils/title/titleFacts';

type IdKey = 'movie_pref' | 'show_pref' | 'sport_pref';

/** The field in which the server expects a title's ID. It depends on the list and the content type. */
const ID_KEYS = {
  watchlist: {
    keys: {
      movie: 'movie_pref',
      short_film: 'movie_pref',
      documentary: 'movie_pref',
      featured: 'movie_pref',
      show: 'show_pref',
    },
    fallback: 'sport_pref',
  },
  hidden: { keys: { movie: 'movie_pref' }, fallback: 'show_pref' },
  liked: { keys: { movie: 'movie_pref', short_film: 'movie_pref' }, fallback: 'show_pref' },
  /** For likes and hidden titles on pages that also show sports, and for the sports in a guest's lists. */
  withSports: {
    keys: { movie: 'movie_pref', short_film: 'movie_pref', show: 'show_pref' },
    fallback: 'sport_pref',
  },
} as const satisfies Record<string, { keys: Record<string, IdKey>; fallback: IdKey }>;

export type IdKeySetName = keyof typeof ID_KEYS;

/** Returns the request body that adds a title to one of the user's lists. */
export function createPreferenceBody(idKeySetName: IdKeySetName, title: TitleRecord): TitlePreferenceBody {
  const { keys, fallback } = ID_KEYS[idKeySetName];
  const idKey = (keys as Record<string, IdKey | undefined>)[title.content_type ?? ''] ?? fallback;
  return { device_id: deviceInfo.uniqueId(), [idKey]: getTitleId(title), content_type: title.content_type };
}
