import { corvidApi } from '@/api/corvidApi';
import { ACTION_TYPES as TYPE } from '@/store/actionTypes';
import { store } from '@/store/store';
import { markTitleFlags } from '@/account/titles/markTitleFlags';
import { removeDuplicates } from '@/utils/title/titleIdentity';

const ACTIONS = {
  movie: {
    start: TYPE.INITIATE_FETCH_SIMILAR_MOVIES_DATA,
    success: TYPE.FETCH_SIMILAR_MOVIES_DATA_SUCCESS,
    failure: TYPE.FETCH_SIMILAR_MOVIES_DATA_FAILURE,
  },
  show: {
    start: TYPE.INITIATE_FETCH_SIMILAR_SHOWS_DATA,
    success: TYPE.FETCH_SIMILAR_SHOWS_DATA_SUCCESS,
    failure: TYPE.FETCH_SIMILAR_SHOWS_DATA_FAILURE,
  },
} as const;

/** Loads the similar titles for grids that read them from the store. The quick view itself doesn't show them. */
export async function loadSimilarTitlesIntoStore(
  type: 'movie' | 'show',
  seokey: string,
  isLatest: () => boolean,
): Promise<void> {
  const { start, success, failure } = ACTIONS[type];
  store.dispatch({ type: start });
  const { data: response } = await corvidApi.getSimilarMoviesOrShows({ seokey, type, responseType: 'full' });
  if (!isLatest()) return;
  const titles = response?.data?.result;
  store.dispatch(
    titles ? { type: success, payload: markTitleFlags(removeDuplicates(titles)) } : { type: failure },
  );
}
