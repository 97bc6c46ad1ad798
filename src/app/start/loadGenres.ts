import { corvidApi } from '@/api/corvidApi';
import { actions } from '@/context-store/actions';
import { actionDispatch } from '@/context-store/contextStore';
import { dispatchBoth } from '@/context-store/dispatchBoth';

export async function loadGenres() {
  actionDispatch(actions.INITIATE_FETCH_GENRES_LIST);
  const { data: answer } = await corvidApi.getAllGenres({ limit: 35 });
  // Without an answer the list is empty. A failure would also empty the choice, which the last run has just handed over.
  dispatchBoth(actions.FETCH_GENRES_SUCCESS, answer?.data?.genres ?? []);
}
