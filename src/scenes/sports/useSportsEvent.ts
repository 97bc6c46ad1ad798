import { useCallback, useEffect, useMemo, useReducer, useState } from 'react';
import { markTitleFlags, titleFromCard } from '@/account/titles/markTitleFlags';
import { useRegisterPageTitles } from '@/account/titles/usePageTitles';
import { sportsRequest } from '@/account/sportsRequest';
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
import { timeSinceStart } from './eventDates';
import { MATCH_PAGE, TOURNAMENT_PAGE, type SportsPage } from './sportsPages';

async function requestEvent(page: SportsPage, strimzo_id: string): Promise<SportsRecord> {
  const answer = parseBody(sportsRecord, await sportsRequest(page.detailsPath, { strimzo_id }));
  // An empty list means that no service shows the tournament yet. For a match, it means nothing.
  if (page === MATCH_PAGE && !answer.matches?.length) delete answer.matches;
  const [event] = markTitleFlags([answer]);
  return event;
}

type FoundEvent = { event: SportsRecord; correctPage: SportsPage };

/**
 * Cards, push notifications and the search can't always tell a match from a tournament. The server only finds each as
 * what it is, so this tries both.
 */
async function findEvent(page: SportsPage, id: string): Promise<FoundEvent> {
  const findAs = async (kind: SportsPage): Promise<FoundEvent> => {
    const event = await requestEvent(kind, id);
    if (event.matches?.length) return { event, correctPage: TOURNAMENT_PAGE };
    return { event, correctPage: isTournament(event) ? kind : MATCH_PAGE };
  };
  return findAs(page).catch((reason) =>
    findAs(page === MATCH_PAGE ? TOURNAMENT_PAGE : MATCH_PAGE).catch((other) => {
      // The event is only gone if both requests say so.
      throw isNotFound(other) ? reason : other;
    }),
  );
}

/** Loads the tournament or match that the page was opened for. Until it has loaded, the card's data stands in. */
export function useSportsEvent(page: SportsPage) {
  // Each navigation to the page creates new params, even for the same event.
  const params = usePageParams<'MatchDetailScreen'>();
  const { replace, whenInFront } = useAppNavigation();
  const card = useMemo(() => params.item && titleFromCard(params.item), [params]);
  const [loads] = useState(createRunTracker);
  const [failure, setFailure] = useState<{ for: object; kind: 'failed' | 'gone' }>();
  const [own, setOwn] = useState<{ for: object; event: SportsRecord }>();
  const loaded = own?.for === params ? own.event : undefined;

  const load = useCallback(async () => {
    const isNewest = loads.begin();
    setFailure(undefined);
    try {
      const { event: answer, correctPage } = await findEvent(page, page.idOf(params));
      if (!isNewest()) return;
      // None of the user's lists contains dislikes, so keep the card's flag, which may be new.
      const event = { ...answer, disliked: card?.disliked };
      if (correctPage !== page)
        return whenInFront(() => replace(correctPage.route, { strimzo_id: event.strimzo_id, item: event }));
      setOwn({ for: params, event });
      if (page.reportsNotificationVisits && params.pageName === 'notification')
        reportNotificationVisit(params, event);
    } catch (reason) {
      if (isNewest()) setFailure({ for: params, kind: isNotFound(reason) ? 'gone' : 'failed' });
    }
  }, [page, params, card, loads, replace, whenInFront]);

  // A match may begin or end while the user looks at its page, or is away.
  const event = loaded ?? (card?.name ? card : undefined);
  const hasBegun = useHasMomentPassed(event?.event_schedule_start_date);
  const hasEnded = useHasMomentPassed(event?.event_schedule_end_date);
  const changes = useAppReturnCount() + useRandomlyDelayed(Number(hasBegun) + Number(hasEnded));
  useLoad(async () => {
    if (!loaded || changes === 0) return true;
    const answer = await requestEvent(page, page.idOf(params));
    const renewed = { ...answer, disliked: loaded.disliked };
    setOwn((now) => (now?.event === loaded ? { ...now, event: renewed } : now));
    return !(hasBegun || hasEnded) || page === TOURNAMENT_PAGE || isLiveOnSchedule(renewed);
  }, changes);

  useEffect(() => {
    void load();
    return loads.end;
  }, [load, loads]);

  useRegisterPageTitles(event);
  useRegisterCurrentTitle(event);
  return {
    id: page.idOf(params),
    event,
    name: event && page.nameOf(event, card),
    loaded,
    failure: failure?.for === params ? failure.kind : undefined,
    retry: load,
  };
}

/** Whether the live flag matches the schedule. Servers may set it a little late. */
function isLiveOnSchedule({
  is_live_match: isLive = false,
  event_schedule_start_date: start,
  event_schedule_end_date: end,
}: SportsRecord): boolean {
  return !end || isLive === (!isInFuture(start) && isInFuture(end));
}

/**
 * Re-renders the page every minute until that moment, for the countdown and for what appears at the start. Returns
 * whether the moment came while the page was open.
 */
function useHasMomentPassed(moment: SportsRecord['event_schedule_start_date']): boolean {
  const [minutes, countMinute] = useReducer((count: number) => count + 1, 0);
  useEffect(() => {
    if (!isInFuture(moment)) return undefined;
    const timer = setTimeout(countMinute, (-timeSinceStart(moment) % MINUTE) + SECOND);
    return () => clearTimeout(timer);
  }, [moment, minutes]);
  return minutes > 0 && !isInFuture(moment);
}

/** The longest delay. Many users wait for the same match, and their phones shouldn't all ask at once. */
const MAX_RANDOM_DELAY = MINUTE;

/** Returns the value, with a random delay after each change. */
function useRandomlyDelayed(value: number): number {
  const [later, setLater] = useState(value);
  useEffect(() => {
    if (later === value) return undefined;
    const timer = setTimeout(() => setLater(value), Math.random() * MAX_RANDOM_DELAY);
    return () => clearTimeout(timer);
  }, [value, later]);
  return later;
}

const reported = new WeakSet<object>();

/** Reports once per visit that a push notification or link led here. */
function reportNotificationVisit(visit: object, event: SportsRecord): void {
  if (reported.has(visit)) return;
  reported.add(visit);
  reportSportOpened(event, '/push_notification');
}
