import type { PlaybackResponse, SportsRecord } from '@/constants/records';
import { slice } from '../slice';

/** A partner's answer about the match that the user last looked at. */
export type MatchPlayback = {
  strimzoId?: string;
  /** The user it was requested for. After a sign-in, they may be able to watch more. */
  viewer?: string;
  /** Undefined if there was none. */
  answer?: PlaybackResponse;
  /** When it arrived, in milliseconds. */
  at?: number;
};

type Loaded<Data> = { data?: Data | never[]; isLoading: boolean };
type Parts = {
  sportsTournamentDetail: Loaded<SportsRecord>;
  sportsTournamentHighlight: Loaded<SportsRecord[]>;
  otherSportTournament: Loaded<{ result?: SportsRecord[] }>;
  otherTournament: Loaded<{ result?: SportsRecord[] }>;
  sportsMatchDetail: Loaded<SportsRecord>;
};
type SportsState = Parts & {
  sportsHighlightDetail: { highlightData: SportsRecord[]; isHighlightLoading: boolean };
  deepLinkData: MatchPlayback;
};

const fill =
  <Key extends keyof Parts>(key: Key) =>
  (state: SportsState, data: Parts[Key]['data']): SportsState => ({
    ...state,
    [key]: { data, isLoading: false },
  });
const endLoading = (key: keyof Parts) => (state: SportsState) => ({
  ...state,
  [key]: { ...state[key], isLoading: false },
});

const waiting = { data: [], isLoading: true };
const noOthers = { otherSportTournament: waiting, otherTournament: waiting };
const noTournament = { sportsTournamentDetail: waiting, sportsTournamentHighlight: waiting, ...noOthers };
const noMatch = {
  sportsMatchDetail: waiting,
  sportsHighlightDetail: { highlightData: [], isHighlightLoading: true },
  ...noOthers,
};

/** A tournament and a match. Pages load their own data, and only read `deepLinkData` here. */
export const sportsTournamentDetailsReducer = slice(
  { ...noTournament, ...noMatch, deepLinkData: {} } as SportsState,
  {
    GET_SPORTS_DETAIL_CLEAR: (state) => ({ ...state, ...noTournament }),
    GET_TOURNAMENT_DETAIL: fill('sportsTournamentDetail'),
    GET_TOURNAMENT_HIGHLIGHT: fill('sportsTournamentHighlight'),
    GET_TOURNAMENT_HIGHLIGHT_FAILURE: endLoading('sportsTournamentHighlight'),
    GET_OTHER_SPORT_TOURNAMENT: fill('otherSportTournament'),
    GET_OTHER_SPORT_TOURNAMENT_FAILURE: endLoading('otherSportTournament'),
    GET_OTHER_TOURNAMENT: fill('otherTournament'),
    GET_OTHER_TOURNAMENT_FAILURE: endLoading('otherTournament'),

    GET_CLEAR_MATCH_DATA: (state) => ({ ...state, ...noMatch }),
    GET_SPORTS_DETAIL_DATA: fill('sportsMatchDetail'),
    GET_SPORTS_HIGHLIGHT_DATA: (state, highlightData: SportsRecord[]) => ({
      ...state,
      sportsHighlightDetail: { highlightData, isHighlightLoading: false },
    }),
    GET_SPORTS_HIGHLIGHT_FAILURE: (state) => ({
      ...state,
      sportsHighlightDetail: { ...state.sportsHighlightDetail, isHighlightLoading: false },
    }),
    GET_DEEP_LINK_DATA: (state, deepLinkData: MatchPlayback) => ({ ...state, deepLinkData }),
  },
);
