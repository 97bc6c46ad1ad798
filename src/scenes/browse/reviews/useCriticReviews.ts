import { useCallback, useState } from 'react';
import { useFocusEffect } from '@react-navigation/native';
import { corvidApi } from '@/api/corvidApi';
import type { TitleRecord, TitleReviewRecord } from '@/constants/records';
import { actionDispatch } from '@/context-store/contextStore';
import { usePageLoad } from '@/components/page/usePageLoad';
import { movieData, movieDataFailure, movieDataSuccess } from '@/store/actions/titles';
import { store } from '@/store/store';
import { newestRun } from '@/utils/newestRun';
import { titleId } from '@/utils/title/titleFacts';

/**
 * Fills the store with the newest reviews of a title, and with the title itself. The page of another title's reviews can
 * open above this one, so a page keeps its own and puts them back there when somebody returns to it.
 */
export function useCriticReviews(title: TitleRecord) {
  const [loads] = useState(newestRun);
  const [reviews, setReviews] = useState<TitleReviewRecord[]>();
  const [hasFailed, setHasFailed] = useState(false);
  const id = titleId(title);
  const loadReviews = async () => {
    if (!id) return setReviews([]);
    const isNewest = loads.begin();
    // The store may still hold what was written about another title.
    actionDispatch('INITIATE_FETCH_CRITICS_REVIEW');
    void loadTitle(id, title.content_type === 'movie', isNewest);
    const { data: answer } = await corvidApi.getCriticsReview({ id, page: 1, limit: 20 });
    if (!isNewest()) return;
    if (answer) return setReviews(answer.data?.result ?? []);
    actionDispatch('FETCH_CRITICS_REVIEW_FAILURE');
    setHasFailed(true);
  };
  const load = () => {
    setHasFailed(false);
    void loadReviews();
  };
  usePageLoad(load, id);
  useFocusEffect(
    useCallback(() => {
      if (reviews) actionDispatch('FETCH_CRITICS_REVIEW_SUCCESS', reviews);
    }, [reviews]),
  );
  return { hasFailed, tryAgain: load };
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
