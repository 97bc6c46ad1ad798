import type { PlaybackResponse, SportsRecord } from '@/constants/records';
import { createSlice } from '../createSlice';

/** A partner's links to the match that was requested last, or its refusal to play it. */
export type MatchPlayback = {
  strimzoId?: string;
  /** The user it was requested for. If they sign in later, they may be able to watch more. */
  userId?: string;
  /** Undefined if the request failed, and there was no earlier response to keep. */
  response?: PlaybackResponse;
  /** The time in milliseconds when the last request finished, even if it failed. */
  receivedAt?: number;
};

type Loadable<Data> = { data?: Data | never[]; isLoading: boolean };
type LoadableFields = {
  sportsTournamentDetail: Loadable<SportsRecord>;
  sportsTournamentHighlight: Loadable<SportsRecord[]>;
  otherSportTournament: Loadable<{ result?: SportsRecord[] }>;
  otherTournament: Loadable<{ result?: SportsRecord[] }>;
  sportsMatchDetail: Loadable<SportsRecord>;
};
type SportsState = LoadableFields & {
  sportsHighlightDetail: { highlightData: SportsRecord[]; isHighlightLoading: boolean };
  deepLinkData: MatchPlayback;
};

const setLoadedField =
  <Key extends keyof LoadableFields>(key: Key) =>
  (state: SportsState, data: LoadableFields[Key]['data']): SportsState => ({
    ...state,
    [key]: { data, isLoading: false },
  });
const endLoading = (key: keyof LoadableFields) => (state: SportsState) => ({
  ...state,
  [key]: { ...state[key], isLoading: false },
});

const loadingField = { data: [], isLoading: true };
const loadingOtherTournaments = { otherSportTournament: loadingField, otherTournament: loadingField };
const loadingTournament = {
  sportsTournamentDetail: loadingField,
  sportsTournamentHighlight: loadingField,
  ...loadingOtherTournaments,
};
const loadingMatch = {
  sportsMatchDetail: loadingField,
  sportsHighlightDetail: { highlightData: [], isHighlightLoading: true },
  ...loadingOtherTournaments,
};

/** Pages load their own data. From this slice, they only read `deepLinkData`. */
export const sportsTournamentDetailsReducer = createSlice(
  { ...loadingTournament, ...loadingMatch, deepLinkData: {} } as SportsState,
  {
    GET_SPORTS_DETAIL_CLEAR: (state) => ({ ...state, ...loadingTournament }),
    GET_TOURNAMENT_DETAIL: setLoadedField('sportsTournamentDetail'),
    GET_TOURNAMENT_HIGHLIGHT: setLoadedField('sportsTournamentHighlight'),
    GET_TOURNAMENT_HIGHLIGHT_FAILURE: endLoading('sportsTournamentHighlight'),
    GET_OTHER_SPORT_TOURNAMENT: setLoadedField('otherSportTournament'),
    GET_OTHER_SPORT_TOURNAMENT_FAILURE: endLoading('otherSportTournament'),
    GET_OTHER_TOURNAMENT: setLoadedField('otherTournament'),
    GET_OTHER_TOURNAMENT_FAILURE: endLoading('otherTournament'),

    GET_CLEAR_MATCH_DATA: (state) => ({ ...state, ...loadingMatch }),
    GET_SPORTS_DETAIL_DATA: setLoadedField('sportsMatchDetail'),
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
