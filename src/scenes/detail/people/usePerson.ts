import { useCallback, useEffect, useState } from 'react';
import { useFocusEffect } from '@react-navigation/native';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { corvidApi } from '@/api/corvidApi';
import { isNotFound } from '@/api/httpRequest';
import type { PersonDetailRecord, TitleRecord } from '@/constants/records';
import { actionDispatch, contextStore } from '@/context-store/contextStore';
import type { TryAgainButtonProps } from '@/components/page/error/TryAgainButton';
import { usePageLoad } from '@/components/page/usePageLoad';
import { usePageParams } from '@/utils/appNavigation';
import { createTaskTracker } from '@/utils/taskTracker';
import { getPersonTitles } from '@/utils/title/getPersonTitles';
import { markTitlesOnWatchlist, getPersonScreenView, getPersonErrorKey } from './personPage';

type PersonLoadState =
  | { status: 'loading' | 'notFound' }
  | { status: 'failed'; message: string }
  | { status: 'loaded'; person: PersonDetailRecord; titles: TitleRecord[]; popularFor: TitleRecord[] };

/**
 * Loads a person. Each time their page comes to the front, stores their record for the photos page, because another
 * person's may have replaced it.
 */
export function usePerson(key: string): { loadState: PersonLoadState; retryProps: TryAgainButtonProps } {
  const params = usePageParams<'CastDetail'>();
  const [loadState, setLoadState] = useState<PersonLoadState>({ status: 'loading' });
  const [loadTracker] = useState(createTaskTracker);

  async function loadPerson() {
    const isLatest = loadTracker.start();
    actionDispatch('INITIATE_FETCH_ACTOR_DETAIL');
    const { data: response, syserror } = await corvidApi.getCastORCrewBySeoURL(key);
    if (!isLatest()) return;
    const [person] = response?.data?.results ?? [];
    if (person) {
      const { titles, popularFor } = getPersonTitles(person);
      markTitlesOnWatchlist(titles, contextStore.getState().watchlist.data);
      setLoadState({ status: 'loaded', person, titles, popularFor });
    } else {
      actionDispatch('FETCH_ACTOR_DETAIL_FAILURE');
      const isPersonNotFound = isNotFound(syserror) || response?.data?.results?.length === 0;
      setLoadState(
        isPersonNotFound ? { status: 'notFound' } : { status: 'failed', message: syserror?.message ?? '' },
      );
    }
  }
  usePageLoad(loadPerson);
  useEffect(() => loadTracker.cancel, [loadTracker]);

  const person = loadState.status === 'loaded' ? loadState.person : undefined;
  useFocusEffect(
    useCallback(() => {
      if (person && contextStore.getState().actorDetail.data !== person)
        actionDispatch('FETCH_ACTOR_DETAIL_SUCCESS', person);
    }, [person]),
  );
  useEffect(() => {
    if (!person) return;
    void analyticsTracker.screenView(...getPersonScreenView(person, params));
    // eslint-disable-next-line react-hooks/exhaustive-deps -- once per loaded person
  }, [person]);

  const retryProps = {
    errorKey: getPersonErrorKey(params.type),
    handleTryAgain() {
      setLoadState({ status: 'loading' });
      void loadPerson();
    },
  };
  return { loadState, retryProps };
}
