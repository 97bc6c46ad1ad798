import {
  createContext,
  useContext,
  useEffect,
  useEffectEvent,
  useId,
  useReducer,
  useState,
  type ReactNode,
} from 'react';
import { ErrorView } from '@/components/page/error/ErrorView';
import { useLoad, type LoadState } from '@/platform/useLoad';

/** Its content is on its way or there, the server has none for it, or it could not be had. */
type WidgetOutcome = 'coming' | 'shown' | 'empty' | 'failed';

type Outcomes = Record<string, WidgetOutcome>;
type OutcomeEvent = { type: 'told'; widget: string; outcome: WidgetOutcome } | { type: 'startedAnew' };

const outcomesAfter = (outcomes: Outcomes, event: OutcomeEvent): Outcomes =>
  event.type === 'told' ? { ...outcomes, [event.widget]: event.outcome } : {};

const TellContext = createContext<(event: OutcomeEvent) => void>(() => {});

/**
 * Tells the list around a widget what has become of it. Ads and invitations, which need no server, tell nothing: a page
 * is not there because of them.
 */
export function useWidgetOutcome(latest: WidgetOutcome, reason = ''): WidgetOutcome {
  // Where the same has had nothing to show, a loader would only push away what somebody reads below it.
  const [before, setBefore] = useState({ outcome: latest, reason });
  const hasGoneWithout = before.reason === reason && before.outcome !== 'shown';
  const outcome = latest === 'coming' && hasGoneWithout ? before.outcome : latest;
  if (outcome !== before.outcome || reason !== before.reason) setBefore({ outcome, reason });

  const tell = useContext(TellContext);
  const widget = useId();
  useEffect(() => tell({ type: 'told', widget, outcome }), [tell, widget, outcome]);
  return outcome;
}

export const OUTCOMES: Record<LoadState, WidgetOutcome> = {
  coming: 'coming',
  there: 'empty',
  missing: 'failed',
};

const LoadCountContext = createContext(0);
/** How often the widgets around have become out of date, for those that load by themselves. */
export const useLoadCount = () => useContext(LoadCountContext);

/**
 * Loads what a widget shows, as `useLoad` does, and again when its list becomes out of date. `load` says whether the
 * server has answered.
 */
export function useWidgetLoad(load: Parameters<typeof useLoad>[0], isShown: boolean, reason = '') {
  const { state } = useLoad(load, `${useLoadCount()} ${reason}`);
  return useWidgetOutcome(isShown ? 'shown' : OUTCOMES[state], reason);
}

type WidgetsOrErrorProps = {
  /** All that are drawn to begin with are there. */
  areFirstDrawn: boolean;
  /** Hears whether some have failed and none has come so far. */
  onFailing: (isFailing: boolean) => void;
  /** Names the page in the report of a press on "Try Again". */
  errorKey: string;
  /** How often the widgets have become out of date. */
  loadCount?: number;
  children: ReactNode;
};

/**
 * Draws widgets. One that fails may stay away; when none of them could be had, the error view stands in their place.
 * Trying again draws them anew.
 */
export function WidgetsOrError({
  areFirstDrawn,
  onFailing,
  errorKey,
  loadCount = 0,
  children,
}: WidgetsOrErrorProps) {
  const [outcomeOf, tell] = useReducer(outcomesAfter, {});
  const outcomes = Object.values(outcomeOf);
  const isFailing = outcomes.includes('failed') && !outcomes.includes('shown');
  const tellFailing = useEffectEvent(() => onFailing(isFailing));
  useEffect(() => void tellFailing(), [isFailing]);

  if (!isFailing || !areFirstDrawn || outcomes.includes('coming'))
    return (
      <TellContext value={tell}>
        <LoadCountContext value={loadCount}>{children}</LoadCountContext>
      </TellContext>
    );

  return (
    <ErrorView errorKey={errorKey} reason="No widgets" handleTryAgain={() => tell({ type: 'startedAnew' })} />
  );
}
