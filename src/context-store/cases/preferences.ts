import type { Cases } from '@/store/cases';
import { preferenceAndFilterCases } from '@/store/reducers/onboarding';
import { withRefineChanges } from '@/store/reducers/refineChoices';
import { getNextAndLastPage } from '@/store/shared/lists';
import type { ListPage, ProviderOption } from '@/store/types';
import type { ContextActionType } from '../actions';
import type { ChoiceSyncState, StoreState } from '../types';

const ignore = (state: StoreState) => state;

/** The shared cases. This store ignores the choices that only the global store tracks. */
export const contextPreferenceAndFilterCases = {
  ...preferenceAndFilterCases,
  FILTER_BY_RATINGS: ignore,
  FILTER_CONTENT_TYPE: ignore,
  FILTER_RELEASE_YEARS: ignore,
  LOAD_SELECTED_GENRES: ignore,
  LOAD_SELECTED_STREAMING_SERVICES: ignore,
};

const withServiceChanges = (state: StoreState, changes: Partial<StoreState['streamingServices']>) => ({
  ...state,
  streamingServices: { ...state.streamingServices, ...changes },
});
const emptyList = { loadMore: false, data: [], totalCount: 0, nextPage: 0 };

export const contextOnlyPreferenceCases = {
  INITIATE_FETCH_STREAMING_OTT_PROVIDERS: (state) =>
    withServiceChanges(state, { ...emptyList, loading: true }),
  FETCH_STREAMING_OTT_PROVIDERS_SUCCESS: (state, { data, response }: ListPage<ProviderOption>) =>
    withServiceChanges(state, {
      loading: false,
      data: data ?? [],
      totalCount: response?.totalDocuments,
      nextPage: getNextAndLastPage(response).nextPage,
    }),
  FETCH_STREAMING_OTT_PROVIDERS_FAILURE: (state) =>
    withServiceChanges(state, { loading: false, data: [], totalCount: 0, nextPage: 0 }),

  /** The suggested actors and filmmakers depend on the user's languages, so both lists must reload. */
  CALL_ONBOARD_CASTS_CREWS_API: (state) => ({
    ...state,
    onboardCasts: { ...emptyList, loading: true, selectedCasts: [], isUpdatedCast: true },
    onboardCrews: { ...emptyList, loading: true, selectedCrews: [], isUpdatedCrew: true },
  }),

  UPDATE_CHOICE_NOTES: (state, changes: Partial<ChoiceSyncState>) => ({
    ...state,
    choiceNotes: { ...state.choiceNotes, ...changes },
  }),

  UNSELECT_ALL_FORYOU_PROVIDERS: (state) =>
    withRefineChanges(state, ['forYou'], { selectedStreamingServices: [] }),
  CHANGE_NAVIGATION_STATUS: (state, { data }: { data: boolean }) =>
    withRefineChanges(state, ['forYou'], { isPageNavigated: data }),

  CHANGE_ISSKIP: (state, { data }: { data: boolean }) => ({ ...state, isSkip: data }),
  UPDATE_DEEPLINK_USER_STATE: (state, isDeeplinking: boolean) => ({ ...state, isDeeplinking }),
  SET_CLEAR_INPUT: (state, setClearInput: boolean) => ({ ...state, setClearInput }),
  ONBOARDED_CHECK: (state, userOnboarded: boolean) => ({ ...state, userOnboarded }),
  UPDATE_ONBOARD_USER_STATE: (state, isNonOnboarded: boolean) => ({
    ...state,
    onboardUser: { ...state.onboardUser, isNonOnboarded },
  }),
} satisfies Cases<StoreState, ContextActionType>;
