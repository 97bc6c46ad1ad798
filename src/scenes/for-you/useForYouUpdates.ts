import { useCallback, useEffect, useRef, useState } from 'react';
import { useIsFocused } from '@react-navigation/native';
import { getLocalChoiceCount, sendForYouPreferences } from '@/account/preferences/userPreferences';
import { refreshUserLists } from '@/account/titles/userLists';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { useFilteredList } from '@/components/filter/useFilteredList';
import { getPillPathName } from '@/components/filter/quickFilterEvents';
import { getActivePill } from '@/components/filter/quickPills';
import { useReportTabVisit } from '@/components/page/useReportTabVisit';
import { SCREENS } from '@/constants/screens';
import { resetQuickFilterCount } from '@/store/quickFilterUsage';
import { actionDispatch, contextStore } from '@/context-store/contextStore';
import {
  checkIf15MinTime,
  checkIfFirstClickLikeDislike,
  storeAutoRefreshTime,
} from '@/context-store/deviceFlags';
import { onAppStateChange } from '@/platform/appState';
import * as smartlook from '@/platform/analytics/smartlook';
import { useLoad } from '@/platform/useLoad';
import { useAppReturnCount } from '@/platform/useAppReturnCount';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';

/** How long the user stays on the feed before the app offers an update, in milliseconds. */
const UPDATE_INTERVAL = 900_000;

const saveVisitTime = () => storeAutoRefreshTime(new Date().toString());

type FilteredList = Pick<
  ReturnType<typeof useFilteredList>,
  'status' | 'reload' | 'isOutdated' | 'isFiltered'
>;
type ReloadOptions = Parameters<FilteredList['reload']>[0];

/**
 * Loads new titles when the user returns after 15 minutes, when their preferences have changed, and when they ask for
 * an update. If the user is in the middle of the list, it usually only offers the update. Also reports visits.
 */
export function useForYouUpdates(
  { status, reload, isOutdated, isFiltered }: FilteredList,
  isScrolled: () => boolean,
) {
  const isFocused = useIsFocused();
  const [isUpdateDue, setIsUpdateDue] = useState(false);
  const [isUpdating, setIsUpdating] = useState(false);

  useReportTabVisit({ eventAction: 'ForYou', screenName: '/ForYou', screenClass: '/ForYou' });

  const hasLoadFailed = useRef(false);
  const loadNewTitles = async ({ shouldShow = () => true, ...options }: ReloadOptions) => {
    void saveVisitTime();
    let hasShownTitles = false;
    const pendingReload = reload({ ...options, shouldShow: () => (hasShownTitles = shouldShow()) });
    // Wait for the new feed before removing titles that were hidden on another device. Otherwise, the old feed would
    // shift while the user reads it.
    void refreshUserLists(pendingReload.then(() => hasShownTitles));
    hasLoadFailed.current = !(await pendingReload);
    return !hasLoadFailed.current;
  };
  const update = async () => {
    setIsUpdating(true);
    setIsUpdateDue(!(await loadNewTitles({ clearFilters: isFiltered, isUserWaiting: true })));
    setIsUpdating(false);
  };
  /**
   * How many choices, such as new languages, the user had confirmed on this phone at the last check. A new choice
   * should take effect immediately.
   */
  const lastChoiceCount = useRef(getLocalChoiceCount());
  // Part of the key below, which must also change when the user switches between two outdated lists.
  const outdatedListKind = isOutdated && (isFiltered ? 'filtered' : 'whole');

  useLoad(async () => {
    // The user may be choosing a filter on another page. It would be lost if the feed reloaded now.
    if (!isFocused) return true;
    const hasNewChoice = isOutdated && lastChoiceCount.current !== getLocalChoiceCount();
    lastChoiceCount.current = getLocalChoiceCount();
    const isReloadDue = hasLoadFailed.current || (await checkIf15MinTime());
    const hasLanguage = getOnboardingData(store.getState()).languages.selectedLanguages.length > 0;
    // A feed that is still loading needs no update.
    if (!(isOutdated || (isReloadDue && hasLanguage)) || status === 'loading') return true;
    // If the user is reading, only offer the update. Check this again when the new titles arrive, because the user may
    // have started reading by then.
    const shouldShow = () => {
      const isUserReading = !hasNewChoice && (isScrolled() || (isFiltered && !isOutdated));
      setIsUpdateDue(isUserReading);
      return !isUserReading;
    };
    return !shouldShow() || loadNewTitles({ shouldShow });
  }, `${useAppReturnCount()} ${isFocused} ${outdatedListKind}`);
  // Filtering or sorting also loads new titles, so the update is no longer due.
  useEffect(() => {
    if (!isOutdated) setIsUpdateDue(false);
  }, [isOutdated]);

  useEffect(() => {
    void refreshUserLists();
    void checkIfFirstClickLikeDislike().then(
      (isFirst) => isFirst && actionDispatch('USER_FIRST_LIKE_DISLIKE_CLICK', true),
    );
    analyticsTracker.trackAppsFlyerEvents('for_you_recommendation_clicked');
    return onAppStateChange((appState) => void (appState !== 'active' && saveVisitTime()));
  }, []);

  useEffect(() => {
    if (!isFocused) return;
    startVisit();
    const timer = setInterval(() => setIsUpdateDue(true), UPDATE_INTERVAL);
    return () => {
      clearInterval(timer);
      void saveVisitTime();
    };
  }, [isFocused]);

  const dismissUpdate = useCallback(() => setIsUpdateDue(false), []);
  return { isUpdateDue, isUpdating, update, dismissUpdate };
}

function startVisit(): void {
  const state = store.getState();
  const { applyFilter } = getOnboardingData(state).refine.forYou;
  const filterPath = applyFilter ? `${getPillPathName(getActivePill(state, SCREENS.FOR_YOU))}/` : '';
  void analyticsTracker.screenView(`/recommendedforyou/${filterPath}`, '/recommendedforyou');
  smartlook.trackNavigation('ForYou', 'enter');
  void resetQuickFilterCount();
  if (contextStore.getState().userOnboarded) void sendForYouPreferences();
}
