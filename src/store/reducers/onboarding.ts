import { pickerCases } from '../shared/pickers';
import { preferencesAtStart } from '../shared/preferencesStart';
import { reactionCases } from '../shared/reactions';
import { refineChoiceCases } from '../shared/refineChoices';
import { refineFilterCases } from '../shared/refineFilter';
import { swipeDeckCases } from '../shared/swipeDeck';
import { slice } from '../slice';
import type { OnboardingRefineState } from '../types';

type State = OnboardingRefineState;

/** What a person prefers, and how the title lists are narrowed: the copy that the screens read. */
export const onBoardingReducer = slice(preferencesAtStart, {
  ...refineChoiceCases,
  ...refineFilterCases,
  ...pickerCases,
  ...swipeDeckCases,
  ...reactionCases<State>([{ list: 'swipeDeck', at: 'onboardingMovies.data' }]),

  // This store knows the actor picker's events by names of its own.
  REQUEST_ONBOARDING_CASTS: pickerCases.INITIATE_FETCH_ONBOARDING_CASTS,
  RECEIVE_ONBOARDING_CASTS_SUCCESS: pickerCases.FETCH_ONBOARDING_CASTS_SUCCESS,
  RECEIVE_ONBOARDING_CASTS_FAILURE: pickerCases.FETCH_ONBOARDING_CASTS_FAILURE,
  REQUEST_MORE_ONBOARDING_CASTS: pickerCases.INITIATE_FETCH_MORE_ONBOARDING_CASTS,
  RECEIVE_MORE_ONBOARDING_CASTS_SUCCESS: pickerCases.FETCH_MORE_ONBOARDING_CASTS_SUCCESS,
  RECEIVE_MORE_ONBOARDING_CASTS_FAILURE: pickerCases.FETCH_MORE_ONBOARDING_CASTS_FAILURE,

  // What kind of recommendations the last answer held, and the tastes that it went by.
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
