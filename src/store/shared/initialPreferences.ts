import type { PreferencesState } from '../types';

const emptyPicker = { loading: true, loadMore: false, data: [], totalCount: 0, nextPage: 0 };

export const initialPreferences: PreferencesState = {
  languages: {
    loading: true,
    data: [],
    selectedLanguages: [],
    onBoardingType: '',
    languagesFromRecommendation: [],
  },
  ottProviders: { ...emptyPicker, selectedProviders: [] },
  onboardGenres: {
    ...emptyPicker,
    selectedGenres: [],
    lastPage: 0,
    currentPage: 0,
    onBoardingType: '',
    genresFromRecommendation: [],
  },
  onboardCasts: { ...emptyPicker, selectedCasts: [], isUpdatedCast: false },
  onboardCrews: { ...emptyPicker, selectedCrews: [], isUpdatedCrew: false },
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
