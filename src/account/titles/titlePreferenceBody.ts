import type { TitlePreferenceBody } from '@/api/corvidApi';
import type { TitleRecord } from '@/constants/records';
import { deviceInfo } from '@/platform/deviceInfo';
import { getTitleId } from '@/utils/title/titleFacts';

type IdField = 'movie_pref' | 'show_pref' | 'sport_pref';

/** The field in which the server expects a title's ID. It depends on the list and the content type. */
const ID_FIELD_RULES = {
  watchlist: {
    fields: {
      movie: 'movie_pref',
      short_film: 'movie_pref',
      documentary: 'movie_pref',
      featured: 'movie_pref',
      show: 'show_pref',
    },
    fallback: 'sport_pref',
  },
  hidden: { fields: { movie: 'movie_pref' }, fallback: 'show_pref' },
  liked: { fields: { movie: 'movie_pref', short_film: 'movie_pref' }, fallback: 'show_pref' },
  /** For likes and hidden titles on pages that also show sports, and for the sports in a guest's lists. */
  pageWithSports: {
    fields: { movie: 'movie_pref', short_film: 'movie_pref', show: 'show_pref' },
    fallback: 'sport_pref',
  },
} as const satisfies Record<string, { fields: Record<string, IdField>; fallback: IdField }>;

export type IdFieldRule = keyof typeof ID_FIELD_RULES;

export function createTitlePreferenceBody(idFieldRule: IdFieldRule, title: TitleRecord): TitlePreferenceBody {
  const { fields, fallback } = ID_FIELD_RULES[idFieldRule];
  const idField = (fields as Record<string, IdField | undefined>)[title.content_type ?? ''] ?? fallback;
  return { device_id: deviceInfo.uniqueId(), [idField]: getTitleId(title), content_type: title.content_type };
}
