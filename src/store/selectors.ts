import type { RootState } from './rootReducers';

export const getUserData = (state: RootState) => state.userDataReducer.userData;
export const getOnboardingData = (state: RootState) => state.onBoardingReducer;
export const getSync = (state: RootState) => state.syncReducer.sync;
/** The plan catalogue, including plans that the user already has. */
export const getPlansOnSale = (state: RootState) =>
  state.subscriptionPlanCarsuelDataReducer.subscriptionPlanCarsuelData.data;
/** The same, but undefined until loaded. */
export const getPlansOnSaleIfLoaded = (state: RootState) =>
  state.subscriptionPlanCarsuelDataReducer.loading === false ? getPlansOnSale(state) : undefined;
