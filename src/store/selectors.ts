import type { RootState } from './rootReducers';

export const getUserData = (state: RootState) => state.userDataReducer.userData;
export const getOnboardingData = (state: RootState) => state.onBoardingReducer; // preferences and list filters
export const getSync = (state: RootState) => state.syncReducer.sync;
/** All plans that the app sells, including those that the user already has. */
export const getPlansOnSale = (state: RootState) =>
  state.subscriptionPlanCarsuelDataReducer.subscriptionPlanCarsuelData.data;
/** Undefined until the plans have loaded. */
export const getPlansOnSaleIfLoaded = (state: RootState) =>
  state.subscriptionPlanCarsuelDataReducer.loading === false ? getPlansOnSale(state) : undefined;
