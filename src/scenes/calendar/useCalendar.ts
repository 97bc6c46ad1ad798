import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useIsFocused } from '@react-navigation/native';
import { useSelector } from 'react-redux';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { constUrls } from '@/api/constUrls';
import { appAuthorization } from '@/api/httpClients';
import { fetchBody, plainRequest } from '@/api/plainRequest';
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
import { createRunTracker } from '@/utils/runTracker';
import { commaSeparatedValues } from '@/utils/values';
import { getCalendarRange, toDayNumber, getDeviceUtcOffset } from './calendarWeeks';

const releases = paged({ result: listOf(titleRecord) });
const run = createRunTracker();
const getCalendarFilter = (state: RootState) => getOnboardingData(state).newRefine.streamingNow;

const getToday = () => toDayNumber(new Date(), getDeviceUtcOffset);

async function fetchReleases() {
  const { filter, ...pills } = getCalendarFilter(store.getState());
  const request = plainRequest.get(constUrls.newRelease, {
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
  const body = await fetchBody(releases, request);
  if (!body.result) throw new Error('The answer has no titles');
  return body;
}

/** Loads the releases of five weeks: on the first visit, on a new day and after each change of the filter. */
export function useCalendar() {
  const navigation = useAppNavigation();
  const isFocused = useIsFocused();
  const isChanged = useSelector((state: RootState) => getCalendarFilter(state).filterStatus);
  const [status, setStatus] = useState<'waiting' | 'ready' | 'failed'>('waiting');
  const [isRefresh, setIsRefresh] = useState(false);
  const hasBegun = useRef(false);
  const loadedOn = useRef<number>(undefined);

  /** Returns whether it succeeded. With `keepsTitles`, the current titles stay on the screen until new ones arrive. */
  const load = async ({ keepsTitles = false } = {}): Promise<boolean> => {
    const isNewest = run.begin();
    const day = getToday();
    dispatchBoth('CHANGE_FILTER_STATUS');
    const response = await fetchReleases().catch(fallbackTo(undefined));
    if (!isNewest()) return true;
    setIsRefresh(false);
    if (response) {
      loadedOn.current = day;
      actionDispatch('FETCH_RECOMMENDATIONS_SUCCESS_FOR_STREAMING_NOW', { response });
      setStatus('ready');
    } else if (!keepsTitles) {
      dispatchBoth('FETCH_RECOMMENDATIONS_FAILURE_FOR_STREAMING_NOW');
      setStatus('failed');
    }
    return !!response;
  };
  const loadAnew = () => {
    setStatus('waiting');
    void load();
  };

  // One change may take several actions. They are all done by the time this runs.
  const loadChange = useEffectEvent(() => {
    // If the tabs were remounted, this page has to load even though nothing has changed.
    if (!isFocused || (!isChanged && hasBegun.current)) return;
    hasBegun.current = true;
    if (!getCalendarContentType(getCalendarFilter(store.getState()))) {
      reportVisit();
      dispatchBoth('SELECT_ALL_SHOWS_AND_MOVIES');
    }
    loadAnew();
  });
  useEffect(() => loadChange(), [isFocused, isChanged]);

  // A new day has new releases, and on Mondays the weeks change.
  useLoad(async () => {
    const isOld = isFocused && !isChanged && status === 'ready' && loadedOn.current !== getToday();
    return !isOld || load({ keepsTitles: true });
  }, `${useAppReturnCount()} ${isFocused}`);

  const refresh = async () => {
    analyticsTracker.trackAppsFlyerEvents('searched');
    setIsRefresh(true);
    if (!(await load({ keepsTitles: true })) && navigation.isFocused())
      showErrorMessage('New titles could not be loaded. Please try again.');
  };
  return { status, tryAgain: loadAnew, refresh, isRefresh };
}

function reportVisit(): void {
  void analyticsTracker.screenView('/streaming_calendar');
  analyticsTracker.track('nav_hamburger_icon_click', { eventAction: 'streaming_calendar' });
}
