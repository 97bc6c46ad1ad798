import { useCallback, useEffect, useMemo, useReducer, useState } from 'react';
import { markTitleFlags, copyWithCurrentFlags } from '@/account/titles/markTitleFlags';
import { useRegisterPageTitles } from '@/account/titles/usePageTitles';
import { sendSportsRequest } from '@/account/sportsRequest';
import { parseBody, isNotFound } from '@/api/httpRequest';
import { useRegisterCurrentTitle } from '@/components/plan/currentTitle';
import { reportSportsRecordOpened } from '@/components/title/openSportsRecord';
import { sportsRecord, type SportsRecord } from '@/constants/records';
import { useLoad } from '@/platform/useLoad';
import { useAppReturnCount } from '@/platform/useAppReturnCount';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { isInFuture, MINUTE, SECOND } from '@/utils/dates';
import { createTaskTracker } from '@/utils/taskTracker';
import { isTournament } from '@/utils/title/titleFacts';
import { getTimeSinceStart } from './sportsDates';
import { MATCH_PAGE, TOURNAMENT_PAGE, type SportsPage } from './sportsPages';

async function fetchRecord(page: SportsPage, strimzo_id: string): Promise<SportsRecord> {
  const record = parseBody(sportsRecord, await sendSportsRequest(page.detailsRequestPath, { strimzo_id }));
  // Some servers send matches with an empty `matches` list. If such a match names no tournament,
  // `planCoverage` would mistake it for a tournament without matches, and find no services.
  if (page === MATCH_PAGE && !record.matches?.length) delete record.matches;
  const [markedRecord] = markTitleFlags([record]);
  return markedRecord;
}

type FoundRecord = { record: SportsRecord; correctPage: SportsPage };

/**
 * Fetches a match or tournament. Cards, push notifications and the search don't always say which it is, and the server
 * has a separate request for each. If the page's own request fails, this tries the other one.
 */
async function findRecordAndPage(page: SportsPage, id: string): Promise<FoundRecord> {
  const fetchForPage = async (candidatePage: SportsPage): Promise<FoundRecord> => {
    const record = await fetchRecord(candidatePage, id);
    if (record.matches?.length) return { record, correctPage: TOURNAMENT_PAGE };
    return { record, correctPage: isTournament(record) ? candidatePage : MATCH_PAGE };
  };
  return fetchForPage(page).catch((error) =>
    fetchForPage(page === MATCH_PAGE ? TOURNAMENT_PAGE : MATCH_PAGE).catch((otherError) => {
      // Only report it as not found if neither request finds it.
      throw isNotFound(otherError) ? error : otherError;
    }),
  );
}

/** Loads the page's match or tournament. Until it has loaded, `record` contains the data from its card. */
export function useSportsRecord(page: SportsPage) {
  // Each navigation to the page creates new params, even for the same match or tournament.
  const params = usePageParams<'MatchDetailScreen'>();
  const { replace, whenVisible } = useAppNavigation();
  const cardRecord = useMemo(() => params.item && copyWithCurrentFlags(params.item), [params]);
  const [loadTracker] = useState(createTaskTracker);
  const [failure, setFailure] = useState<{ params: object; kind: 'failed' | 'notFound' }>();
  const [loadResult, setLoadResult] = useState<{ params: object; record: SportsRecord }>();
  const loadedRecord = loadResult?.params === params ? loadResult.record : undefined;

  const load = useCallback(async () => {
    const isLatest = loadTracker.start();
    setFailure(undefined);
    try {
      const { record: foundRecord, correctPage } = await findRecordAndPage(page, page.getId(params));
      if (!isLatest()) return;
      // `fetchRecord` sets the record's flags from the user's lists, which don't include dislikes, so keep the card's
      // flag.
      const record = { ...foundRecord, disliked: cardRecord?.disliked };
      if (correctPage !== page)
        return whenVisible(() => replace(correctPage.route, { strimzo_id: record.strimzo_id, item: record }));
      setLoadResult({ params, record });
      if (page.shouldReportNotificationVisits && params.pageName === 'notification')
        reportNotificationVisit(params, record);
    } catch (error) {
      if (isLatest()) setFailure({ params, kind: isNotFound(error) ? 'notFound' : 'failed' });
    }
  }, [page, params, cardRecord, loadTracker, replace, whenVisible]);

  const record = loadedRecord ?? (cardRecord?.name ? cardRecord : undefined);
  // Reload the record when the match or tournament starts or ends, and when the user returns to the app.
  const hasStartedWhileOpen = useHasPassedWhileOpen(record?.event_schedule_start_date);
  const hasEndedWhileOpen = useHasPassedWhileOpen(record?.event_schedule_end_date);
  const reloadCount =
    useAppReturnCount() + useRandomlyDelayed(Number(hasStartedWhileOpen) + Number(hasEndedWhileOpen));
  useLoad(async () => {
    if (!loadedRecord || reloadCount === 0) return true;
    const newRecord = await fetchRecord(page, page.getId(params));
    const updatedRecord = { ...newRecord, disliked: loadedRecord.disliked };
    setLoadResult((current) =>
      current?.record === loadedRecord ? { ...current, record: updatedRecord } : current,
    );
    // Retry until the match's live flag has caught up with the schedule.
    return (
      !(hasStartedWhileOpen || hasEndedWhileOpen) ||
      page === TOURNAMENT_PAGE ||
      isLiveFlagUpToDate(updatedRecord)
    );
  }, reloadCount);

  useEffect(() => {
    void load();
    return loadTracker.cancel;
  }, [load, loadTracker]);

  useRegisterPageTitles(record);
  useRegisterCurrentTitle(record);
  return {
    id: page.getId(params),
    record,
    name: record && page.getName(record, cardRecord),
    loadedRecord,
    failure: failure?.params === params ? failure.kind : undefined,
    retry: load,
  };
}

/** Whether the live flag matches the schedule. Servers may update the flag a little late. */
function isLiveFlagUpToDate({
  is_live_match: isLive = false,
  event_schedule_start_date: start,
  event_schedule_end_date: end,
}: SportsRecord): boolean {
  return !end || isLive === (!isInFuture(start) && isInFuture(end));
}

/**
 * Re-renders the page every minute until the given moment, to update the countdown and the buttons. Returns whether the
 * moment passed while the page was open.
 */
function useHasPassedWhileOpen(moment: SportsRecord['event_schedule_start_date']): boolean {
  const [minutes, countMinute] = useReducer((count: number) => count + 1, 0);
  useEffect(() => {
    if (!isInFuture(moment)) return undefined;
    const timer = setTimeout(countMinute, (-getTimeSinceStart(moment) % MINUTE) + SECOND);
    return () => clearTimeout(timer);
  }, [moment, minutes]);
  return minutes > 0 && !isInFuture(moment);
}

/** Many users wait for the same match. Random delays keep their phones from sending requests at the same time. */
const MAX_RANDOM_DELAY = MINUTE;

/** Returns the value, but each change only takes effect after a random delay. */
function useRandomlyDelayed(value: number): number {
  const [delayedValue, setDelayedValue] = useState(value);
  useEffect(() => {
    if (delayedValue === value) return undefined;
    const timer = setTimeout(() => setDelayedValue(value), Math.random() * MAX_RANDOM_DELAY);
    return () => clearTimeout(timer);
  }, [value, delayedValue]);
  return delayedValue;
}

const reportedVisits = new WeakSet<object>();

/** Reports that a push notification or link opened the page, once per visit. Each visit has its own `params` object. */
function reportNotificationVisit(visit: object, record: SportsRecord): void {
  if (reportedVisits.has(visit)) return;
  reportedVisits.add(visit);
  reportSportsRecordOpened(record, '/push_notification');
}
