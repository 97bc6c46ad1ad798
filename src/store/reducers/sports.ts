import type { PlaybackResponse, SportsRecord } from '@/constants/records';
import { slice } from '../slice';

type Loaded<Data> = { data?: Data; isLoading: boolean };
type Tournaments = { result?: SportsRecord[] } | never[];
type Highlights = SportsRecord[];

/** What a partner has answered about the match that is open. */
export type MatchPlayback = {
  strimzoId?: string;
  /** Missing when there was none. */
  answer?: PlaybackResponse;
};

export type SportsState = {
  sportsTournamentDetail: Loaded<SportsRecord | never[]>;
  sportsTournamentHighlight: Loaded<Highlights>;
  otherSportTournament: Loaded<Tournaments>;
  otherTournament: Loaded<Tournaments>;
  sportsMatchDetail: Loaded<SportsRecord | never[]>;
  sportsHighlightDetail: { highlightData?: Highlights; isHighlightLoading: boolean };
  deepLinkData: MatchPlayback;
};

type Part = Exclude<keyof SportsState, 'sportsHighlightDetail' | 'deepLinkData'>;

const waiting = { data: [], isLoading: true };
const cleared = { data: undefined, isLoading: true };
const noHighlights = { highlightData: [], isHighlightLoading: true };

const fill =
  <Key extends Part>(key: Key) =>
  (state: SportsState, data: NonNullable<SportsState[Key]['data']>): SportsState => ({
    ...state,
    [key]: { data, isLoading: false },
  });
const endLoading = (key: Part) => (state: SportsState) => ({
  ...state,
  [key]: { ...state[key], isLoading: false },
});

/** What the pages of a tournament and of a match show. */
export const sportsTournamentDetailsReducer = slice(
  {
    sportsTournamentDetail: waiting,
    sportsTournamentHighlight: waiting,
    otherSportTournament: waiting,
    otherTournament: waiting,
    sportsMatchDetail: waiting,
    sportsHighlightDetail: noHighlights,
    deepLinkData: {},
  } as SportsState,
  {
    GET_SPORTS_DETAIL_CLEAR: (state) => ({
      ...state,
      sportsTournamentDetail: cleared,
      sportsTournamentHighlight: cleared,
      otherSportTournament: cleared,
      otherTournament: cleared,
    }),
    GET_TOURNAMENT_DETAIL: fill('sportsTournamentDetail'),
    GET_TOURNAMENT_HIGHLIGHT: fill('sportsTournamentHighlight'),
    GET_TOURNAMENT_HIGHLIGHT_FAILURE: endLoading('sportsTournamentHighlight'),

    GET_CLEAR_MATCH_DATA: (state) => ({
      ...state,
      sportsMatchDetail: waiting,
      sportsHighlightDetail: noHighlights,
      otherSportTournament: waiting,
      otherTournament: waiting,
    }),
    GET_SPORTS_DETAIL_DATA: fill('sportsMatchDetail'),
    GET_SPORTS_HIGHLIGHT_DATA: (state, highlightData: Highlights) => ({
      ...state,
      sportsHighlightDetail: { highlightData, isHighlightLoading: false },
    }),
    // Without a list the page leaves the whole row out; an empty one would show its heading.
    GET_SPORTS_HIGHLIGHT_FAILURE: (state) => {
      const { highlightData, isHighlightLoading } = state.sportsHighlightDetail;
      return {
        ...state,
        sportsHighlightDetail: {
          highlightData: isHighlightLoading ? undefined : highlightData,
          isHighlightLoading: false,
        },
      };
    },

    GET_OTHER_SPORT_TOURNAMENT: fill('otherSportTournament'),
    GET_OTHER_SPORT_TOURNAMENT_FAILURE: endLoading('otherSportTournament'),
    GET_OTHER_TOURNAMENT: fill('otherTournament'),
    GET_OTHER_TOURNAMENT_FAILURE: endLoading('otherTournament'),

    GET_DEEP_LINK_DATA: (state, deepLinkData: MatchPlayback) => ({ ...state, deepLinkData }),
  },
);
