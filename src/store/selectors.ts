import type { RootState } from './rootReducers';

export const getUserData = (state: RootState) => state.userDataReducer.userData;
export const getOnboardingData = (state: RootState) => state.onBoardingReducer;
export const getSync = (state: RootState) => state.syncReducer.sync;
/** The catalogue of plans, also those that the person has. */
export const getPlansOnSale = (state: RootState) =>
  state.subscriptionPlanCarsuelDataReducer.subscriptionPlanCarsuelData.data;
/** The same, but nothing until they have been loaded. */
export const getKnownPlansOnSale = (state: RootState) =>
  state.subscriptionPlanCarsuelDataReducer.loading === false ? getPlansOnSale(state) : undefined;
