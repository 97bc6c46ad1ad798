import { pickerCases } from '../shared/pickers';
import { initialPreferences } from '../shared/initialPreferences';
import { reactionCases } from '../shared/reactions';
import { swipeDeckCases } from '../shared/swipeDeck';
import { slice } from '../slice';
import type { OnboardingRefineState } from '../types';
import { changePages, refineChoiceCases, TASTE_PAGES } from './refineChoices';
import { refineFilterCases } from './refineFilter';
import { initialRefineState } from './initialRefineState';

type State = OnboardingRefineState;
const initialState: State = { ...initialPreferences, ...initialRefineState };

const tickLanguages = (state: State): State =>
  changePages(state, TASTE_PAGES, { selectedLanguages: state.languages.selectedLanguages });

const withLanguagesTicked =
  <Payload>(choose: (state: State, payload: Payload) => State) =>
  (state: State, payload: Payload): State =>
    tickLanguages(choose(state, payload));

/** The Refine pages start with the user's preferred languages, wherever these come from. */
const languageCases = {
  UPDATE_SELECTED_LANGUAGES: withLanguagesTicked(pickerCases.UPDATE_SELECTED_LANGUAGES),
  SYNC_USER_PREFERENCES: withLanguagesTicked(pickerCases.SYNC_USER_PREFERENCES),
  RETRIEVE_APP_STATE: withLanguagesTicked(pickerCases.RETRIEVE_APP_STATE),
};

/** The next user gets unfiltered lists that don't depend on the previous user's taste. */
const resetForNextUser = (state: State): State =>
  tickLanguages({
    ...swipeDeckCases.CLEAR_USER_TITLES(state),
    refine: initialState.refine,
    // The calendar is the same for all users, unless it's filtered.
    newRefine: state.newRefine.streamingNow.applyFilter
      ? { ...state.newRefine, ...initialState.newRefine }
      : state.newRefine,
    languages: { ...state.languages, onBoardingType: '', languagesFromRecommendation: [] },
    onboardGenres: { ...state.onboardGenres, onBoardingType: '', genresFromRecommendation: [] },
  });

/** The rules for preferences and list filters, shared by both stores. */
export const choiceCases = {
  ...refineChoiceCases,
  ...refineFilterCases,
  ...pickerCases,
  ...languageCases,
  ...swipeDeckCases,
  CLEAR_USER_TITLES: resetForNextUser,
};

/** The copy that the screens read. */
export const onBoardingReducer = slice(initialState, {
  ...choiceCases,
  ...reactionCases<State>([{ list: 'swipeDeck', at: 'onboardingMovies.data' }]),

  // This store has its own names for the actor picker's events.
  REQUEST_ONBOARDING_CASTS: pickerCases.INITIATE_FETCH_ONBOARDING_CASTS,
  RECEIVE_ONBOARDING_CASTS_SUCCESS: pickerCases.FETCH_ONBOARDING_CASTS_SUCCESS,
  RECEIVE_ONBOARDING_CASTS_FAILURE: pickerCases.FETCH_ONBOARDING_CASTS_FAILURE,
  REQUEST_MORE_ONBOARDING_CASTS: pickerCases.INITIATE_FETCH_MORE_ONBOARDING_CASTS,
  RECEIVE_MORE_ONBOARDING_CASTS_SUCCESS: pickerCases.FETCH_MORE_ONBOARDING_CASTS_SUCCESS,
  RECEIVE_MORE_ONBOARDING_CASTS_FAILURE: pickerCases.FETCH_MORE_ONBOARDING_CASTS_FAILURE,

  // The type of recommendations in the last response, and the preferences behind them.
  SET_LANGUAGE_ONBOARDING_TYPE: (state, onBoardingType?: string) => ({
    ...state,
    languages: { ...state.languages, onBoardingType },
  }),
  SET_GENRES_ONBOARDING_TYPE: (state, onBoardingType?: string) => ({
    ...state,
    onboardGenres: { ...state.onboardGenres, onBoardingType },
  }),
  SET_LANGUAGE_FROM_RECOMMENDATION: (state, languagesFromRecommendation?: string[]) => ({
    ...state,
    languages: { ...state.languages, languagesFromRecommendation },
  }),
  SET_GENRES_FROM_RECOMMENDATION: (state, genresFromRecommendation?: string[]) => ({
    ...state,
    onboardGenres: { ...state.onboardGenres, genresFromRecommendation },
  }),
});
