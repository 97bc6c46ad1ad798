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
import { useLoad, type LoadStatus } from '@/platform/useLoad';

/** The content is loading or shown, the server has none, or it could not be loaded. */
type WidgetOutcome = 'loading' | 'shown' | 'empty' | 'failed';

type Outcomes = Record<string, WidgetOutcome>;
type OutcomeEvent = { type: 'reported'; widget: string; outcome: WidgetOutcome } | { type: 'reset' };

const outcomesReducer = (outcomes: Outcomes, event: OutcomeEvent): Outcomes =>
  event.type === 'reported' ? { ...outcomes, [event.widget]: event.outcome } : {};

const OutcomeDispatchContext = createContext<(event: OutcomeEvent) => void>(() => {});

/**
 * Reports a widget's outcome to the list around it, and returns it. If a loader would disturb the user, the previous
 * outcome is used instead. Ads and promotions don't use this hook: they appear even if the server fails, and would hide
 * that all other widgets have failed.
 */
export function useReportedOutcome(latestOutcome: WidgetOutcome, reloadKey = ''): WidgetOutcome {
  // If there was nothing to show before, a loader would only push down what the user is reading.
  const [previous, setPrevious] = useState({ outcome: latestOutcome, reloadKey });
  const wasHidden = previous.reloadKey === reloadKey && previous.outcome !== 'shown';
  const outcome = latestOutcome === 'loading' && wasHidden ? previous.outcome : latestOutcome;
  if (outcome !== previous.outcome || reloadKey !== previous.reloadKey) setPrevious({ outcome, reloadKey });

  const dispatchOutcome = useContext(OutcomeDispatchContext);
  const widget = useId();
  useEffect(() => dispatchOutcome({ type: 'reported', widget, outcome }), [dispatchOutcome, widget, outcome]);
  return outcome;
}

/** The outcomes for a widget that has no content to show. */
export const OUTCOME_BY_LOAD_STATUS: Record<LoadStatus, WidgetOutcome> = {
  loading: 'loading',
  loaded: 'empty',
  failed: 'failed',
};

const LoadCountContext = createContext(0);
/** Increases whenever the surrounding widgets must reload. Widgets that load their own content then load it again. */
export const useWidgetLoadCount = () => useContext(LoadCountContext);

/**
 * Loads a widget's content with `useLoad`, and reloads it together with the widgets around it. `load` must resolve to
 * true if the server has responded. Returns the widget's outcome.
 */
export function useWidgetLoad(load: Parameters<typeof useLoad>[0], isShown: boolean, reloadKey = '') {
  const { status } = useLoad(load, `${useWidgetLoadCount()} ${reloadKey}`);
  return useReportedOutcome(isShown ? 'shown' : OUTCOME_BY_LOAD_STATUS[status], reloadKey);
}

type WidgetsOrErrorProps = {
  isFirstBatchRendered: boolean;
  /** Called when `isFailing` changes. It's true while some widgets have failed and none shows any content. */
  onFailingChange: (isFailing: boolean) => void;
  /** Names the page in the analytics event for "Try Again". */
  errorKey: string;
  /** Increases whenever the widgets must reload. */
  loadCount?: number;
  children: ReactNode;
};

/**
 * Renders widgets. Those that fail are left out, but if none of the others has content, an error view replaces them
 * all. Trying again remounts them.
 */
export function WidgetsOrError({
  isFirstBatchRendered,
  onFailingChange,
  errorKey,
  loadCount = 0,
  children,
}: WidgetsOrErrorProps) {
  const [outcomesByWidget, dispatchOutcome] = useReducer(outcomesReducer, {});
  const outcomes = Object.values(outcomesByWidget);
  const isFailing = outcomes.includes('failed') && !outcomes.includes('shown');
  const notifyFailing = useEffectEvent(() => onFailingChange(isFailing));
  useEffect(() => void notifyFailing(), [isFailing]);

  if (!isFailing || !isFirstBatchRendered || outcomes.includes('loading'))
    return (
      <OutcomeDispatchContext value={dispatchOutcome}>
        <LoadCountContext value={loadCount}>{children}</LoadCountContext>
      </OutcomeDispatchContext>
    );

  return (
    <ErrorView
      errorKey={errorKey}
      reason="No widgets"
      handleTryAgain={() => dispatchOutcome({ type: 'reset' })}
    />
  );
}
