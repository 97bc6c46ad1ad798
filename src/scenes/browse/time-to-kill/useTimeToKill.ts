import { useEffect, useState } from 'react';
import { getFormattedMovieId } from '@/analytics/analyticsParams';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { corvidApi } from '@/api/corvidApi';
import { actionDispatch } from '@/context-store/contextStore';
import { useContextStore } from '@/context-store/StoreProvider';
import { usePageLoad } from '@/components/page/usePageLoad';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { createTaskTracker } from '@/utils/taskTracker';

const joinLikedIds = () =>
  (getOnboardingData(store.getState()).onboardingMovies.likedMoviesOrShows ?? [])
    .map(getFormattedMovieId)
    .join(',');

export function useTimeToKill(minutes: number) {
  const { data: titles, loading: isLoading } = useContextStore((state) => state.home.timeToKillMovies);
  const [hasFailed, setHasFailed] = useState(false);
  const [loadTracker] = useState(createTaskTracker);

  const load = async () => {
    const isLatest = loadTracker.start();
    actionDispatch('INITIATE_FETCH_TIME_TO_KILL_MOVIES');
    const { data: response } = await corvidApi.getTimetokillMovies({
      limit: 10,
      responseType: 'full',
      time: minutes,
      liked_ids: joinLikedIds(),
    });
    if (!isLatest()) return;
    const data = response?.data?.result;
    setHasFailed(!data);
    if (data) actionDispatch('FETCH_TIME_TO_KILL_MOVIES_SUCCESS', { data });
    else actionDispatch('FETCH_TIME_TO_KILL_MOVIES_FAILURE');
  };

  useEffect(() => {
    void analyticsTracker.screenView('/timetokill');
    analyticsTracker.track('time_to_kill', {
      eventAction: minutes,
      eventLabel: 'timetokill',
      eventValue: String(minutes),
    });
  }, [minutes]);
  usePageLoad(load, String(minutes));

  return { titles, isLoading, hasFailed, load };
}
