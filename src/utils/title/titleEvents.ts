import { CONTENT_TYPE } from '@/constants/contentTypes';
import { EVENT_TYPE } from '@/constants/titleEventTypes';
import type { TitleRecord } from '@/constants/records';
import { joinWithSlashes } from '../text';
import { getAllGenresNames, getFirstGenre, getPrimaryLanguage } from './titleFacts';
import { getPriceType, joinServiceNames } from './watchOptions';

const SERIES_TYPES: (string | null | undefined)[] = [
  CONTENT_TYPE.WEB_SERIES,
  CONTENT_TYPE.TV_SHOWS,
  CONTENT_TYPE.SHOW,
];

/** "show" for every kind of series, "movie" for all others. */
export const getContentType = (kind?: string | null) =>
  SERIES_TYPES.includes(kind) ? CONTENT_TYPE.SHOW : CONTENT_TYPE.MOVIE;

/**
 * The name of an analytics event about a title, such as "show_click". By default, every title that isn't a series
 * counts as a film. With `filmKinds`, only titles of those kinds do.
 */
export function getEventNameForAction(
  title: { content_type?: string } | null | undefined,
  action: string,
  { filmKinds }: { filmKinds?: string[] } = {},
): string {
  const kind = title?.content_type;
  const isFilm = filmKinds ? filmKinds.includes(kind?.toLowerCase() ?? '') : getContentType(kind) === 'movie';
  return `${isFilm ? 'movie' : 'show'}_${action}`;
}

const ACTION_NAMES: Record<string, string> = {
  [EVENT_TYPE.LIKE]: 'like',
  [EVENT_TYPE.DISLIKE]: 'dislike',
  [EVENT_TYPE.UNLIKE]: 'unlike',
  [EVENT_TYPE.HIDE]: 'hide',
  [EVENT_TYPE.MOVIE_TRAILER_PLAY]: 'trailer_play',
  [EVENT_TYPE.SHOW_TRAILER_PLAY]: 'trailer_play',
};

/** The event name for an `EVENT_TYPE`. Any type without an action name is reported as a like, even "unhide". */
export const getEventName = (title: { content_type?: string } | null | undefined, eventType: string) =>
  getEventNameForAction(title, ACTION_NAMES[eventType] ?? 'like');

// Analytics truncates strings of 100 characters or more, which would cut off the end of a path.
const MIN_TRUNCATED_LENGTH = 100;

/** Whether the text is so long that analytics would truncate it. */
export const checkStringLength = (text?: string | null): boolean =>
  (text?.length ?? 0) >= MIN_TRUNCATED_LENGTH;

/** The first string that analytics won't truncate. If all are too long, the last one, because it's the shortest. */
export const findShortEnoughText = (...candidates: string[]): string =>
  candidates.find((text) => !checkStringLength(text)) ?? candidates.at(-1)!;

const removeLastTenCharacters = (text = '') => text.slice(0, -10);

/** Shortens the path "/type/name/tail" of a title click if it's too long. */
export function checkTitleClickEventActionLength(
  action: string,
  title: { content_type?: string },
  tail: string,
): string {
  if (!checkStringLength(action)) return action;
  const [, , name = '', rest] = action.split('/');
  const start = `/${title.content_type}/${name.slice(0, 25)}`;
  const shortened = `${start}/${tail}`;
  return checkStringLength(shortened) ? `${start}/${removeLastTenCharacters(rest)}` : shortened;
}

/** Shortens the label "/head/details/tail" of a title click if it's too long. */
export function checkTitleClickEventLabelLength(
  label: string,
  _title: unknown,
  tail: string,
  head: string,
): string {
  if (!checkStringLength(label)) return label;
  return `/${head}/${removeLastTenCharacters(label.split('/')[2])}/${tail}`;
}

/** Identifies a title in analytics events: "Kadal/Tamil/Drama/42". */
export const getTitleEventLabel = (title: TitleRecord, id = title._id || title.strimzo_id) =>
  joinWithSlashes(title.name, getPrimaryLanguage(title), getFirstGenre(title), id);

/** The event parameters for a tap on a title. `details` are usually its genres. */
export function getTitleClickParams(title: TitleRecord, details = getAllGenresNames(title).join(',')) {
  const services = joinServiceNames(title);
  const language = getPrimaryLanguage(title) ?? '';
  const price = getPriceType(title);
  return {
    eventAction: checkTitleClickEventActionLength(
      `/${title.content_type ?? ''}/${title.name ?? ''}/${services}`,
      title,
      services,
    ),
    eventLabel: checkTitleClickEventLabelLength(`/${language}/${details}/${price}`, title, price, language),
    strimzo_id: String(title.strimzo_id ?? ''),
  };
}

/** The event parameters for a tap on a tournament or match, with its format and sport instead of genres. */
export const getSportClickParams = (sport: TitleRecord) =>
  getTitleClickParams(sport, `${sport.format ?? ''},${sport.sports_category ?? ''}`);
