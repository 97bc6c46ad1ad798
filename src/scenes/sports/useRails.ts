import { useEffect, useEffectEvent, useRef } from 'react';
import { useIsFocused, useNavigation } from '@react-navigation/native';
import { useSelector } from 'react-redux';
import { sportsListRequest } from '@/account/sportsRequest';
import type { SportsRecord } from '@/constants/records';
import {
  failureOtherHighlight,
  failureOtherSportHighlight,
  getOtherSportTournamentData,
  getOtherTournamentData,
} from '@/store/actions/titles';
import type { RootState } from '@/store/rootReducers';
import { store } from '@/store/store';
import type { QueryRecord } from '@/utils/encode';
import type { Rail, SportsPage } from './sportsPages';

type Action = { type: string };

type RailRequest = {
  path: string;
  query: QueryRecord | undefined;
  arrived: (rows: SportsRecord[]) => Action;
  failed: () => Action;
};

function railRequests(page: SportsPage, event: SportsRecord): RailRequest[] {
  const { format, strimzo_id: strimzoId } = event;
  return [
    {
      path: 'sports-highlights',
      query: page.highlightsOf(event),
      arrived: page.highlightsArrived,
      failed: page.highlightsFailed,
    },
    {
      path: 'other',
      query: format ? { content_type: format } : undefined,
      arrived: (result) => getOtherSportTournamentData({ result }),
      failed: () => failureOtherSportHighlight(),
    },
    {
      path: 'other/sport',
      query: format && strimzoId ? { content_type: format, strimzoId } : undefined,
      arrived: (result) => getOtherTournamentData({ result }),
      failed: () => failureOtherHighlight(),
    },
  ];
}

/** What came for the row: its cards, or the news that there is none. */
async function ask({ path, query, arrived, failed }: RailRequest): Promise<Action> {
  if (!query) return failed();
  try {
    const rows = await sportsListRequest(path, { ...query, page: 1, limit: 15 });
    return rows ? arrived(rows) : failed();
  } catch {
    return failed();
  }
}

/**
 * The rows of other events under a tournament or match. Both pages keep them in the same place of the store, so each
 * remembers its own and puts them back when somebody returns to it.
 */
export function useRails(page: SportsPage, event: SportsRecord | undefined) {
  const navigation = useNavigation();
  const isFocused = useIsFocused();
  const own = useRef<Action[]>([]);

  const load = useEffectEvent((isCurrent: () => boolean) => {
    own.current = [];
    if (!event) return;
    for (const request of railRequests(page, event)) {
      void ask(request).then((answer) => {
        if (!isCurrent()) return;
        own.current.push(answer);
        if (navigation.isFocused()) store.dispatch(answer);
      });
    }
  });
  useEffect(() => {
    let isCurrent = true;
    load(() => isCurrent);
    return () => {
      isCurrent = false;
    };
  }, [event?.strimzo_id, event?.format]);

  useEffect(() => {
    if (isFocused) own.current.forEach((answer) => store.dispatch(answer));
  }, [isFocused]);

  const state = useSelector(({ sportsTournamentDetailsReducer: sports }: RootState) => sports);
  const others = ({ data, isLoading }: typeof state.otherTournament): Rail => ({
    rows: (data as { result?: SportsRecord[] } | undefined)?.result,
    isLoading,
  });
  return {
    highlights: page.highlightsIn(state),
    sameSport: others(state.otherTournament),
    otherSports: others(state.otherSportTournament),
  };
}
