import { combineReducers } from 'redux';
import type { GlobalActionType } from './actionTypes';
import * as account from './reducers/account';
import { onGenresReducer, onLanguagesReducer, ottReducer, providerReducer } from './reducers/optionLists';
import { likeMovie, movieOrShowWatchList } from './reducers/deviceTitles';
import { onBoardingReducer } from './reducers/onboarding';
import { movieOrShowReducer } from './reducers/openedTitle';
import { searchResults } from './reducers/searchResults';
import { sportsTournamentDetailsReducer } from './reducers/sports';
import { syncReducer } from './reducers/sync';
import { movieOrShowDetails, videoPlayerDetailsReducer } from './reducers/titleDetails';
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

// If a slice has a case for an action that `actionTypes.ts` lacks, the compiler thinks that it handles every action.
// Leave out such slices, so that the actual error isn't hidden among hundreds of others.
type CasesOf<Reducer> = Reducer extends { caseTable?: infer Table }
  ? GlobalActionType extends keyof Table
    ? never
    : Table
  : never;
export type GlobalCases = CasesOf<(typeof slices)[keyof typeof slices]>;
