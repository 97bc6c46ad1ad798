import { preferencePickerCases } from '../shared/pickers';
import { initialPreferences } from '../shared/initialPreferences';
import { createTitleActionCases } from '../shared/titleActions';
import { swipeDeckCases } from '../shared/swipeDeck';
import { createSlice } from '../createSlice';
import type { OnboardingRefineState } from '../types';
import { withRefineChanges, refineChoiceCases, PAGES_WITH_PRESELECTED_LANGUAGES } from './refineChoices';
import { refineFilterCases } from './refineFilter';
import { initialRefineState } from './initialRefineState';

type State = OnboardingRefineState;
const initialState: State = { ...initialPreferences, ...initialRefineState };

const preselectLanguages = (state: State): State =>
  withRefineChanges(state, PAGES_WITH_PRESELECTED_LANGUAGES, {
    selectedLanguages: state.languages.selectedLanguages,
  });

const preselectLanguagesAfter =
  <Payload>(updateState: (state: State, payload: Payload) => State) =>
  (state: State, payload: Payload): State =>
    preselectLanguages(updateState(state, payload));

/** Whenever the preferred languages change, they are also preselected on the Refine screen. */
const languageCases = {
  UPDATE_SELECTED_LANGUAGES: preselectLanguagesAfter(preferencePickerCases.UPDATE_SELECTED_LANGUAGES),
  SYNC_USER_PREFERENCES: preselectLanguagesAfter(preferencePickerCases.SYNC_USER_PREFERENCES),
  RETRIEVE_APP_STATE: preselectLanguagesAfter(preferencePickerCases.RETRIEVE_APP_STATE),
};

/** Removes the previous user's filters and recommendations. Their preferred languages stay. */
const resetForNextUser = (state: State): State =>
  preselectLanguages({
    ...swipeDeckCases.CLEAR_USER_TITLES(state),
    refine: initialState.refine,
    // The calendar is the same for all users, so it only needs a reset if it's filtered.
    newRefine: state.newRefine.streamingNow.applyFilter
      ? { ...state.newRefine, ...initialState.newRefine }
      : state.newRefine,
    languages: { ...state.languages, onBoardingType: '', languagesFromRecommendation: [] },
    onboardGenres: { ...state.onboardGenres, onBoardingType: '', genresFromRecommendation: [] },
  });

/** The cases for preferences and list filters, shared by both stores. */
export const preferenceAndFilterCases = {
  ...refineChoiceCases,
  ...refineFilterCases,
  ...preferencePickerCases,
  ...languageCases,
  ...swipeDeckCases,
  CLEAR_USER_TITLES: resetForNextUser,
};

/** The global store's copy of the preferences and list filters, which the screens read. */
export const onBoardingReducer = createSlice(initialState, {
  ...preferenceAndFilterCases,
  ...createTitleActionCases<State>([{ kind: 'swipeDeck', path: 'onboardingMovies.data' }]),

  // This store has its own names for the actor picker's actions.
  REQUEST_ONBOARDING_CASTS: preferencePickerCases.INITIATE_FETCH_ONBOARDING_CASTS,
  RECEIVE_ONBOARDING_CASTS_SUCCESS: preferencePickerCases.FETCH_ONBOARDING_CASTS_SUCCESS,
  RECEIVE_ONBOARDING_CASTS_FAILURE: preferencePickerCases.FETCH_ONBOARDING_CASTS_FAILURE,
  REQUEST_MORE_ONBOARDING_CASTS: preferencePickerCases.INITIATE_FETCH_MORE_ONBOARDING_CASTS,
  RECEIVE_MORE_ONBOARDING_CASTS_SUCCESS: preferencePickerCases.FETCH_MORE_ONBOARDING_CASTS_SUCCESS,
  RECEIVE_MORE_ONBOARDING_CASTS_FAILURE: preferencePickerCases.FETCH_MORE_ONBOARDING_CASTS_FAILURE,

  // The type of the latest recommendations, and the preferences that they are based on.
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
