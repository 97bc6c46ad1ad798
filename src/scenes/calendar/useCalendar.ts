import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useIsFocused } from '@react-navigation/native';
import { useSelector } from 'react-redux';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { constUrls } from '@/api/constUrls';
import { appAuthorization } from '@/api/httpClients';
import { getBodyOrThrow, httpRequest } from '@/api/httpRequest';
import { getCalendarContentType } from '@/components/filter/quickPills';
import { paged, titleRecord } from '@/constants/records';
import { listOf } from '@/constants/shapes';
import { actionDispatch } from '@/context-store/contextStore';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { deviceInfo } from '@/platform/deviceInfo';
import { useLoad } from '@/platform/useLoad';
import { useAppReturnCount } from '@/platform/useAppReturnCount';
import type { RootState } from '@/store/rootReducers';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { useAppNavigation } from '@/utils/appNavigation';
import { fallbackTo } from '@/utils/caughtErrors';
import { showErrorMessage } from '@/utils/flashMessages';
import { createTaskTracker } from '@/utils/taskTracker';
import { commaSeparatedValues } from '@/utils/values';
import { getCalendarRange, toDayNumber, getDeviceUtcOffset } from './calendarWeeks';

const releasesShape = paged({ result: listOf(titleRecord) });
/** Shared by all instances of the page, so that a remounted page ignores responses to earlier requests. */
const loadTracker = createTaskTracker();
const getCalendarFilter = (state: RootState) => getOnboardingData(state).newRefine.streamingNow;

const getToday = () => toDayNumber(new Date(), getDeviceUtcOffset);

async function fetchReleases() {
  const { filter, ...pills } = getCalendarFilter(store.getState());
  const request = httpRequest.get(constUrls.newRelease, {
    params: {
      ...getCalendarRange(getToday()),
      language: commaSeparatedValues(filter.filteredLanguages, 'language'),
      provider: commaSeparatedValues(filter.streamingServices, 'provider'),
      content_type: getCalendarContentType(pills),
    },
    headers: {
      'Content-Type': 'application/json',
      Authorization: appAuthorization,
      unique_id: deviceInfo.uniqueId(),
    },
  });
  const body = await getBodyOrThrow(releasesShape, request);
  if (!body.result) throw new Error('The response has no titles');
  return body;
}

/** Loads five weeks of releases. Reloads them when the filter has changed, and when the user returns on a new day. */
export function useCalendar() {
  const navigation = useAppNavigation();
  const isFocused = useIsFocused();
  const hasFilterChanged = useSelector((state: RootState) => getCalendarFilter(state).filterStatus);
  const [status, setStatus] = useState<'loading' | 'loaded' | 'failed'>('loading');
  const [isRefreshing, setIsRefreshing] = useState(false);
  const hasStartedLoading = useRef(false);
  const loadedDay = useRef<number>(undefined);

  /** Returns false if the request fails. An error then replaces the titles, unless `shouldKeepTitles` is true. */
  const load = async ({ shouldKeepTitles = false } = {}): Promise<boolean> => {
    const isLatest = loadTracker.start();
    const day = getToday();
    // This sets `hasFilterChanged` to false.
    dispatchBoth('CHANGE_FILTER_STATUS');
    const response = await fetchReleases().catch(fallbackTo(undefined));
    if (!isLatest()) return true;
    setIsRefreshing(false);
    if (response) {
      loadedDay.current = day;
      actionDispatch('FETCH_RECOMMENDATIONS_SUCCESS_FOR_STREAMING_NOW', { response });
      setStatus('loaded');
    } else if (!shouldKeepTitles) {
      dispatchBoth('FETCH_RECOMMENDATIONS_FAILURE_FOR_STREAMING_NOW');
      setStatus('failed');
    }
    return !!response;
  };
  const reload = () => {
    setStatus('loading');
    void load();
  };

  // Changing the filter may dispatch several actions, so this runs in an effect, after the last of them.
  const loadIfNeeded = useEffectEvent(() => {
    // After a remount, load even if the filter hasn't changed.
    if (!isFocused || (!hasFilterChanged && hasStartedLoading.current)) return;
    hasStartedLoading.current = true;
    // On the first visit, no pill is selected yet.
    if (!getCalendarContentType(getCalendarFilter(store.getState()))) {
      reportFirstVisit();
      dispatchBoth('SELECT_ALL_SHOWS_AND_MOVIES');
    }
    reload();
  });
  useEffect(() => loadIfNeeded(), [isFocused, hasFilterChanged]);

  // Reload on a new day, because there are new releases and, on Mondays, the weeks change.
  useLoad(async () => {
    const isOutdated =
      isFocused && !hasFilterChanged && status === 'loaded' && loadedDay.current !== getToday();
    return !isOutdated || load({ shouldKeepTitles: true });
  }, `${useAppReturnCount()} ${isFocused}`);

  const refresh = async () => {
    analyticsTracker.trackAppsFlyerEvents('searched');
    setIsRefreshing(true);
    if (!(await load({ shouldKeepTitles: true })) && navigation.isFocused())
      showErrorMessage('New titles could not be loaded. Please try again.');
  };
  return { status, tryAgain: reload, refresh, isRefreshing };
}

function reportFirstVisit(): void {
  void analyticsTracker.screenView('/streaming_calendar');
  analyticsTracker.track('nav_hamburger_icon_click', { eventAction: 'streaming_calendar' });
}
