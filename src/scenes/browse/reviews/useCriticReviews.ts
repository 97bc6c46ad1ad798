import { useState } from 'react';
import { corvidApi } from '@/api/corvidApi';
import type { TitleRecord } from '@/constants/records';
import { actionDispatch } from '@/context-store/contextStore';
import { usePageLoad } from '@/components/page/usePageLoad';
import { movieData, movieDataFailure, movieDataSuccess } from '@/store/actions/titles';
import { store } from '@/store/store';
import { newestRun } from '@/utils/newestRun';
import { titleId } from '@/utils/title/titleFacts';

/** Fills the store with the newest reviews of a title, and with the title itself. */
export function useCriticReviews(title: TitleRecord) {
  const [loads] = useState(newestRun);
  const [hasFailed, setHasFailed] = useState(false);
  const id = titleId(title);
  const load = () => {
    setHasFailed(false);
    if (!id) return actionDispatch('FETCH_CRITICS_REVIEW_SUCCESS', []);
    const isNewest = loads.begin();
    void loadReviews(id, isNewest).then((isThere) => isNewest() && setHasFailed(!isThere));
    void loadTitle(id, title.content_type === 'movie', isNewest);
  };
  usePageLoad(load, id);
  return { hasFailed, tryAgain: load };
}

/** Tells whether the server has answered. */
async function loadReviews(id: string, isNewest: () => boolean): Promise<boolean> {
  // The store may still hold what was written about another title.
  actionDispatch('INITIATE_FETCH_CRITICS_REVIEW');
  const { data: answer } = await corvidApi.getCriticsReview({ id, page: 1, limit: 20 });
  if (isNewest()) {
    if (answer) actionDispatch('FETCH_CRITICS_REVIEW_SUCCESS', answer.data?.result ?? []);
    else actionDispatch('FETCH_CRITICS_REVIEW_FAILURE');
  }
  return !!answer;
}

async function loadTitle(id: string, isMovie: boolean, isNewest: () => boolean): Promise<void> {
  store.dispatch(movieData());
  const { data: answer } = isMovie
    ? await corvidApi.getMovieDetailsById(id)
    : await corvidApi.getShowDetailsById(id);
  if (!isNewest()) return;
  const body: { movies?: TitleRecord[]; shows?: TitleRecord[] } | undefined = answer?.data;
  const data = (isMovie ? body?.movies : body?.shows)?.[0];
  if (data) store.dispatch(movieDataSuccess({ data, isMovie }));
  else if (!answer) store.dispatch(movieDataFailure([]));
}
