import { useCallback, useEffect, useMemo, useReducer, useState } from 'react';
import { markTitleFlags, createTitleFromCard } from '@/account/titles/markTitleFlags';
import { useRegisterPageTitles } from '@/account/titles/usePageTitles';
import { sendSportsRequest } from '@/account/sportsRequest';
import { parseBody, isNotFound } from '@/api/plainRequest';
import { useRegisterCurrentTitle } from '@/components/plan/currentTitle';
import { reportSportOpened } from '@/components/title/openSport';
import { sportsRecord, type SportsRecord } from '@/constants/records';
import { useLoad } from '@/platform/useLoad';
import { useAppReturnCount } from '@/platform/useAppReturnCount';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { isInFuture, MINUTE, SECOND } from '@/utils/dates';
import { createRunTracker } from '@/utils/runTracker';
import { isTournament } from '@/utils/title/titleFacts';
import { getTimeSinceStart } from './eventDates';
import { MATCH_PAGE, TOURNAMENT_PAGE, type SportsPage } from './sportsPages';

async function fetchEvent(page: SportsPage, strimzo_id: string): Promise<SportsRecord> {
  const record = parseBody(sportsRecord, await sendSportsRequest(page.detailsRequestPath, { strimzo_id }));
  // Some servers send an empty `matches` with a match. A match outside a tournament would then be treated as a
  // tournament without services.
  if (page === MATCH_PAGE && !record.matches?.length) delete record.matches;
  const [event] = markTitleFlags([record]);
  return event;
}

type FoundEvent = { event: SportsRecord; correctPage: SportsPage };

/**
 * Fetches an event that may be a match or a tournament. Cards, push notifications and the search don't always say
 * which, and the server has a separate request for each. If the page's own request fails, this tries the other one.
 */
async function findEvent(page: SportsPage, id: string): Promise<FoundEvent> {
  const findOnPage = async (candidatePage: SportsPage): Promise<FoundEvent> => {
    const event = await fetchEvent(candidatePage, id);
    if (event.matches?.length) return { event, correctPage: TOURNAMENT_PAGE };
    return { event, correctPage: isTournament(event) ? candidatePage : MATCH_PAGE };
  };
  return findOnPage(page).catch((error) =>
    findOnPage(page === MATCH_PAGE ? TOURNAMENT_PAGE : MATCH_PAGE).catch((otherError) => {
      // Only report the event as not found if neither request finds it.
      throw isNotFound(otherError) ? error : otherError;
    }),
  );
}

/** Loads the tournament or match that the page was opened for. Until it has loaded, `event` is the data of its card. */
export function useSportsEvent(page: SportsPage) {
  // Each navigation to the page creates new params, even for the same event.
  const params = usePageParams<'MatchDetailScreen'>();
  const { replace, whenInFront } = useAppNavigation();
  const card = useMemo(() => params.item && createTitleFromCard(params.item), [params]);
  const [loadTracker] = useState(createRunTracker);
  const [failure, setFailure] = useState<{ params: object; kind: 'failed' | 'notFound' }>();
  const [loadResult, setLoadResult] = useState<{ params: object; event: SportsRecord }>();
  const loadedEvent = loadResult?.params === params ? loadResult.event : undefined;

  const load = useCallback(async () => {
    const isLatest = loadTracker.begin();
    setFailure(undefined);
    try {
      const { event: foundEvent, correctPage } = await findEvent(page, page.getId(params));
      if (!isLatest()) return;
      // `fetchEvent` marks the event with the user's lists, which don't include dislikes. So keep the card's flag.
      const event = { ...foundEvent, disliked: card?.disliked };
      if (correctPage !== page)
        return whenInFront(() => replace(correctPage.route, { strimzo_id: event.strimzo_id, item: event }));
      setLoadResult({ params, event });
      if (page.shouldReportNotificationVisits && params.pageName === 'notification')
        reportNotificationVisit(params, event);
    } catch (error) {
      if (isLatest()) setFailure({ params, kind: isNotFound(error) ? 'notFound' : 'failed' });
    }
  }, [page, params, card, loadTracker, replace, whenInFront]);

  const event = loadedEvent ?? (card?.name ? card : undefined);
  // Reload the event when it starts or ends, and when the user returns to the app.
  const hasStarted = useHasMomentPassed(event?.event_schedule_start_date);
  const hasEnded = useHasMomentPassed(event?.event_schedule_end_date);
  const reloadCount = useAppReturnCount() + useRandomlyDelayed(Number(hasStarted) + Number(hasEnded));
  useLoad(async () => {
    if (!loadedEvent || reloadCount === 0) return true;
    const newEvent = await fetchEvent(page, page.getId(params));
    const updatedEvent = { ...newEvent, disliked: loadedEvent.disliked };
    setLoadResult((current) =>
      current?.event === loadedEvent ? { ...current, event: updatedEvent } : current,
    );
    // Retry until the match's live flag has caught up with the schedule.
    return !(hasStarted || hasEnded) || page === TOURNAMENT_PAGE || isLiveFlagUpToDate(updatedEvent);
  }, reloadCount);

  useEffect(() => {
    void load();
    return loadTracker.end;
  }, [load, loadTracker]);

  useRegisterPageTitles(event);
  useRegisterCurrentTitle(event);
  return {
    id: page.getId(params),
    event,
    name: event && page.getName(event, card),
    loadedEvent,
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
 * Re-renders the page every minute until the moment, to update the countdown and the buttons. Returns whether the
 * moment passed while the page was open.
 */
function useHasMomentPassed(moment: SportsRecord['event_schedule_start_date']): boolean {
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

/** Returns the value, with a random delay after each change. */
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
function reportNotificationVisit(visit: object, event: SportsRecord): void {
  if (reportedVisits.has(visit)) return;
  reportedVisits.add(visit);
  reportSportOpened(event, '/push_notification');
}
