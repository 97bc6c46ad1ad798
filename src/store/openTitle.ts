import type { TitleRecord } from '@/constants/records';
import { movieDetailsSuccess, sportDetailsSuccess } from './actions/titles';
import { ACTION_TYPES } from './actionTypes';
import type { OpenTitle } from './reducers/openTitle';
import { store } from './store';
import { sharesAnyId } from '@/utils/title/titleIdentity';

type Wrapped = { data?: unknown; movies?: TitleRecord[]; shows?: TitleRecord[] };

/**
 * The title in the slice of the open title. How deep it lies depends on who wrote last: a server's answer, the page
 * that prepared it, or a reaction.
 */
export function unwrapDetailTitle(slice?: Pick<OpenTitle, 'data'>): TitleRecord | undefined {
  let record = slice?.data as Wrapped | undefined;
  while (record?.data) record = record.data as Wrapped;
  return record?.movies?.[0] ?? record?.shows?.[0] ?? (record as TitleRecord | undefined);
}

const EVENTS = {
  movie: movieDetailsSuccess,
  show: (payload: { data: TitleRecord }) => ({ type: ACTION_TYPES.FETCH_SHOW_DETAIL_SUCCESS, payload }),
};

/** Hands a changed title to the page that shows it. */
export function putDetailTitle(title: TitleRecord): void {
  const event = EVENTS[title.content_type as keyof typeof EVENTS] ?? sportDetailsSuccess;
  store.dispatch(event({ data: title }));
}

/** Marks the title on the open page, if it is this one. */
export function markOpenTitle(title: TitleRecord, marks: Partial<TitleRecord>): void {
  const open = unwrapDetailTitle(store.getState().movieOrShowDetails.movieOrShowDetail);
  if (sharesAnyId(open, title)) putDetailTitle({ ...open, ...marks });
}
