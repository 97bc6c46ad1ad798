import { combineReducers } from 'redux';
import type { GlobalActionType } from './actionTypes';
import * as account from './reducers/account';
import { onGenresReducer, onLanguagesReducer, ottReducer, providerReducer } from './reducers/catalogue';
import { likeMovie, movieOrShowWatchList } from './reducers/deviceTitles';
import { onBoardingReducer } from './reducers/onboarding';
import { movieOrShowReducer } from './reducers/openTitleSubpages';
import { searchResults } from './reducers/searchResults';
import { sportsTournamentDetailsReducer } from './reducers/sports';
import { syncReducer } from './reducers/sync';
import { movieOrShowDetails, videoPlayerDetailsReducer } from './reducers/openTitle';
import { userDataReducer } from './reducers/userData';
import { videoReducer } from './reducers/videoSettings';

const slices = {
  movieOrShowDetails,
  likeMovie,
  movieOrShowWatchList,
  searchResults,
  userProfileReducer: account.userProfileReducer,
  adsReducer: account.adsReducer,
  videoPlayerDetailsReducer,
  userCurrentCountryReducer: account.userCurrentCountryReducer,
  expiryPlanReducer: account.expiryPlanReducer,
  subscriptionPlanCarsuelDataReducer: account.subscriptionPlanCarsuelDataReducer,
  paymentReducer: account.paymentReducer,
  premiumPageReducer: account.premiumPageReducer,
  plansReducer: account.plansReducer,
  userDataReducer,
  movieOrShowReducer,
  videoReducer,
  ottReducer,
  onBoardingReducer,
  subscriptionWidgetList: account.subscriptionWidgetList,
  syncReducer,
  sportsTournamentDetailsReducer,
  onGenresReducer,
  onLanguagesReducer,
  providerReducer,
  whatsappConsentReducer: account.whatsappConsentReducer,
};

export const rootReducers = combineReducers(slices);
export type RootState = ReturnType<typeof rootReducers>;

// To the compiler, a slice with an event that `actionTypes.ts` lacks seems to handle every event. If it weren't
// excluded here, its own error would be buried under hundreds of others.
type Handled<Reducer> = Reducer extends { handles?: infer Table }
  ? GlobalActionType extends keyof Table
    ? never
    : Table
  : never;
/** Every case of the global store, for its payload types. */
export type GlobalCases = Handled<(typeof slices)[keyof typeof slices]>;
