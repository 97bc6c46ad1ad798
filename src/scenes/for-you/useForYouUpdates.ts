import { useCallback, useEffect, useRef, useState } from 'react';
import { useIsFocused } from '@react-navigation/native';
import { localChoiceCount, saveDevicePreferences } from '@/account/preferences/userPreferences';
import { refreshUserLists } from '@/account/titles/userLists';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { useFilteredList } from '@/components/filter/useFilteredList';
import { getPillEventName } from '@/components/filter/quickFilterEvents';
import { getActivePill } from '@/components/filter/quickPills';
import { useReportTabVisit } from '@/components/page/useReportTabVisit';
import { SCREENS } from '@/constants/screens';
import { resetQuickFilterCount } from '@/store/forYouPosition';
import { actionDispatch, contextStore } from '@/context-store/contextStore';
import {
  checkIf15MinTime,
  checkIfFirstClickLikeDislike,
  storeAutoRefreshTime,
} from '@/context-store/deviceFlags';
import { onAppStateChange } from '@/platform/appState';
import * as smartlook from '@/platform/measuring/smartlook';
import { useLoad } from '@/platform/useLoad';
import { useAppReturnCount } from '@/platform/useAppReturnCount';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';

/** How long the user sees the same feed before a new one is offered. */
const UPDATE_INTERVAL = 900_000;

const saveVisitTime = () => storeAutoRefreshTime(new Date().toString());

type List = Pick<ReturnType<typeof useFilteredList>, 'status' | 'renew' | 'isOutdated' | 'isFiltered'>;
type Renewal = Parameters<List['renew']>[0];

/**
 * Loads new titles when the user returns after 15 minutes, when their preferences have changed and on request. Users in
 * the middle of the list keep their place, and are only offered an update.
 */
export function useForYouUpdates({ status, renew, isOutdated, isFiltered }: List, isInMiddle: () => boolean) {
  const isFocused = useIsFocused();
  const [isUpdateDue, setIsUpdateDue] = useState(false);
  const [isUpdating, setIsUpdating] = useState(false);

  useReportTabVisit({ eventAction: 'ForYou', screenName: '/ForYou', screenClass: '/ForYou' });

  const hasFailed = useRef(false);
  const loadAnew = async ({ shouldShow = () => true, ...renewal }: Renewal) => {
    void saveVisitTime();
    let areShown = false;
    const coming = renew({ ...renewal, shouldShow: () => (areShown = shouldShow()) });
    // Titles hidden on another device leave together with the old feed. Removed earlier, they would shift what the user
    // is reading.
    void refreshUserLists(coming.then(() => areShown));
    hasFailed.current = !(await coming);
    return !hasFailed.current;
  };
  const update = async () => {
    setIsUpdating(true);
    setIsUpdateDue(!(await loadAnew({ isUnfiltered: isFiltered, isUserWaiting: true })));
    setIsUpdating(false);
  };
  /** The count when the feed last checked. Users want to see the effect of a new choice at once. */
  const followed = useRef(localChoiceCount());
  // A change of the filter can lead from one outdated list to another.
  const outdatedList = isOutdated && (isFiltered ? 'filtered' : 'whole');

  useLoad(async () => {
    // The user may be setting a filter on the page above, which would be lost with the old titles.
    if (!isFocused) return true;
    const isOwnWish = isOutdated && followed.current !== localChoiceCount();
    followed.current = localChoiceCount();
    const isDue = hasFailed.current || (await checkIf15MinTime());
    const hasLanguage = getOnboardingData(store.getState()).languages.selectedLanguages.length > 0;
    // A feed that is still loading is new.
    if (!(isOutdated || (isDue && hasLanguage)) || status === 'waiting') return true;
    // The user may have started reading by the time the titles arrive.
    const shouldShow = () => {
      const isReading = !isOwnWish && (isInMiddle() || (isFiltered && !isOutdated));
      setIsUpdateDue(isReading);
      return !isReading;
    };
    return !shouldShow() || loadAnew({ shouldShow });
  }, `${useAppReturnCount()} ${isFocused} ${outdatedList}`);
  // Filtering or sorting has already brought new titles.
  useEffect(() => void (isOutdated || setIsUpdateDue(false)), [isOutdated]);

  useEffect(() => {
    void refreshUserLists();
    void checkIfFirstClickLikeDislike().then(
      (isFirst) => isFirst && actionDispatch('USER_FIRST_LIKE_DISLIKE_CLICK', true),
    );
    analyticsTracker.trackAppsFlyerEvents('for_you_recommendation_clicked');
    return onAppStateChange((app) => void (app !== 'active' && saveVisitTime()));
  }, []);

  useEffect(() => {
    if (!isFocused) return;
    reportFocus();
    const timer = setInterval(() => setIsUpdateDue(true), UPDATE_INTERVAL);
    return () => {
      clearInterval(timer);
      void saveVisitTime();
    };
  }, [isFocused]);

  const withdrawUpdate = useCallback(() => setIsUpdateDue(false), []);
  return { isUpdateDue, isUpdating, update, withdrawUpdate };
}

function reportFocus(): void {
  const state = store.getState();
  const { applyFilter } = getOnboardingData(state).refine.forYou;
  const word = applyFilter ? `${getPillEventName(getActivePill(state, SCREENS.FOR_YOU))}/` : '';
  void analyticsTracker.screenView(`/recommendedforyou/${word}`, '/recommendedforyou');
  smartlook.navigation('ForYou', 'enter');
  void resetQuickFilterCount();
  if (contextStore.getState().userOnboarded) void saveDevicePreferences();
}
