import type { PreferencesState } from '../types';

const loadingPicker = { loading: true, loadMore: false, data: [], totalCount: 0, nextPage: 0 };

export const initialPreferences: PreferencesState = {
  languages: {
    loading: true,
    data: [],
    selectedLanguages: [],
    onBoardingType: '',
    languagesFromRecommendation: [],
  },
  ottProviders: { ...loadingPicker, selectedProviders: [] },
  onboardGenres: {
    ...loadingPicker,
    selectedGenres: [],
    lastPage: 0,
    currentPage: 0,
    onBoardingType: '',
    genresFromRecommendation: [],
  },
  onboardCasts: { ...loadingPicker, selectedCasts: [], isUpdatedCast: false },
  onboardCrews: { ...loadingPicker, selectedCrews: [], isUpdatedCrew: false },
  onboardingMovies: {
    data: [],
    shallowData: [],
    likedMoviesOrShows: [],
    dislikedMoviesOrShows: [],
    loading: true,
    loadMore: false,
    nextPage: 0,
    lastPage: 0,
  },
};
