import { useCallback, useEffect, useState } from 'react';
import { useFocusEffect } from '@react-navigation/native';
import { trackErrorEvent } from '@/analytics/analyticsParams';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { PersonDetailRecord, TitleRecord } from '@/constants/records';
import { actionDispatch, contextStore } from '@/context-store/contextStore';
import { useCorvid } from '@/context-store/CorvidContext';
import { usePageParams } from '@/utils/appNavigation';
import { personTitles } from '@/utils/personTitles';
import { isEmptyObject } from '@/utils/values';
import { markWatchlist, personScreenView, retryErrorKey } from './personPage';

type Load =
  | { state: 'waiting' }
  | { state: 'failed'; message: string }
  | { state: 'ready'; person: PersonDetailRecord; titles: TitleRecord[]; knownFor: TitleRecord[] };

/**
 * Loads the person of an open page. The store has room for one person, whose photos the next page shows, so a page
 * keeps its own and puts it back there when somebody returns to it.
 */
export function usePerson(key: string): { load: Load; retry: () => void } {
  const { corvid } = useCorvid();
  const params = usePageParams<'CastDetail'>();
  const [load, setLoad] = useState<Load>({ state: 'waiting' });
  const [attempt, setAttempt] = useState(1);

  useEffect(() => {
    let isWanted = true;
    actionDispatch('INITIATE_FETCH_ACTOR_DETAIL');
    void corvid.getCastORCrewBySeoURL(key).then(({ data: answer, syserror }) => {
      if (!isWanted) return;
      if (answer?.data) {
        const person = answer.data.results?.[0] ?? {};
        const { titles, knownFor } = personTitles(person);
        markWatchlist(titles, contextStore.getState().watchlist.data);
        setLoad({ state: 'ready', person, titles, knownFor });
      } else {
        actionDispatch('FETCH_ACTOR_DETAIL_FAILURE');
        setLoad({ state: 'failed', message: syserror?.message ?? '' });
      }
    });
    return () => {
      isWanted = false;
    };
  }, [corvid, key, attempt]);

  const person = load.state === 'ready' ? load.person : undefined;
  useFocusEffect(
    useCallback(() => {
      if (person && contextStore.getState().actorDetail.data !== person)
        actionDispatch('FETCH_ACTOR_DETAIL_SUCCESS', person);
    }, [person]),
  );
  useEffect(() => {
    if (!person || isEmptyObject(person)) return;
    void analyticsTracker.screenView(...personScreenView(person, params));
    // eslint-disable-next-line react-hooks/exhaustive-deps -- once for each person that has arrived
  }, [person]);

  const retry = () => {
    const message = load.state === 'failed' ? load.message : '';
    setLoad({ state: 'waiting' });
    setAttempt(attempt + 1);
    void trackErrorEvent(retryErrorKey(params.type), 'Oops ! Something went wrong', message);
  };
  return { load, retry };
}
