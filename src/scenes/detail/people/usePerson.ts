import { useCallback, useEffect, useState } from 'react';
import { useFocusEffect } from '@react-navigation/native';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { corvidApi } from '@/api/corvidApi';
import { isNotFound } from '@/api/plainRequest';
import type { PersonDetailRecord, TitleRecord } from '@/constants/records';
import { actionDispatch, contextStore } from '@/context-store/contextStore';
import type { TryAgainButtonProps } from '@/components/page/error/TryAgainButton';
import { usePageLoad } from '@/components/page/usePageLoad';
import { usePageParams } from '@/utils/appNavigation';
import { createRunTracker } from '@/utils/runTracker';
import { personTitles } from '@/utils/title/personTitles';
import { markWatchlist, personScreenView, retryErrorKey } from './personPage';

type LoadState =
  | { state: 'waiting' | 'gone' }
  | { state: 'failed'; message: string }
  | { state: 'ready'; person: PersonDetailRecord; titles: TitleRecord[]; knownFor: TitleRecord[] };

/**
 * Loads the person of an open page. The store only holds one person, whose photos the next page shows. So each page
 * keeps its own, and puts it back into the store on focus.
 */
export function usePerson(key: string): { load: LoadState; retry: TryAgainButtonProps } {
  const params = usePageParams<'CastDetail'>();
  const [load, setLoad] = useState<LoadState>({ state: 'waiting' });
  const [loads] = useState(createRunTracker);

  async function ask() {
    const isNewest = loads.begin();
    actionDispatch('INITIATE_FETCH_ACTOR_DETAIL');
    const { data: answer, syserror } = await corvidApi.getCastORCrewBySeoURL(key);
    if (!isNewest()) return;
    const [person] = answer?.data?.results ?? [];
    if (person) {
      const { titles, knownFor } = personTitles(person);
      markWatchlist(titles, contextStore.getState().watchlist.data);
      setLoad({ state: 'ready', person, titles, knownFor });
    } else {
      actionDispatch('FETCH_ACTOR_DETAIL_FAILURE');
      const isGone = isNotFound(syserror, answer?.data?.results);
      setLoad(isGone ? { state: 'gone' } : { state: 'failed', message: syserror?.message ?? '' });
    }
  }
  usePageLoad(ask);
  useEffect(() => loads.end, [loads]);

  const person = load.state === 'ready' ? load.person : undefined;
  useFocusEffect(
    useCallback(() => {
      if (person && contextStore.getState().actorDetail.data !== person)
        actionDispatch('FETCH_ACTOR_DETAIL_SUCCESS', person);
    }, [person]),
  );
  useEffect(() => {
    if (!person) return;
    void analyticsTracker.screenView(...personScreenView(person, params));
    // eslint-disable-next-line react-hooks/exhaustive-deps -- once for each person that has arrived
  }, [person]);

  const retry = {
    errorKey: retryErrorKey(params.type),
    handleTryAgain() {
      setLoad({ state: 'waiting' });
      void ask();
    },
  };
  return { load, retry };
}
