import type { ProviderRecord } from '@/constants/records';
import { createSlice } from '../createSlice';
import type { GenreOption, LanguageOption } from '../types';

type RankedProvider = { order?: number; provider?: ProviderRecord };
type ServicesState = {
  loading: boolean;
  data: ProviderRecord[];
  loadMoreData?: (ProviderRecord | RankedProvider)[];
};

/** The search page loads `data`, the first few services. No page reads `loadMoreData`. */
export const providerReducer = createSlice({ loading: true, data: [], loadMoreData: [] } as ServicesState, {
  INITIATE_FETCH_SERVICE_PROVIDERS_LIST: (state) => ({ ...state, loading: true, data: [] }),
  FETCH_SERVICE_PROVIDERS_SUCCESS: (state, { providers }: { providers?: ProviderRecord[] }) => ({
    ...state,
    loading: false,
    data: providers ?? [],
  }),
  FETCH_SERVICE_PROVIDERS_FAILURE: (state) => ({ ...state, loading: false, data: [] }),
  INITIATE_FETCH_SERVICE_PROVIDERS_LOAD_MORE_LIST: (state) => ({
    ...state,
    loading: true,
    loadMoreData: [...state.data],
  }),
  FETCH_SERVICE_PROVIDERS_LOAD_MORE_SUCCESS: (state, { rank }: { rank?: RankedProvider[] }) => ({
    ...state,
    loading: false,
    loadMoreData: rank,
  }),
  FETCH_SERVICE_PROVIDERS_LOAD_MORE_FAILURE: (state) => ({
    ...state,
    loading: false,
    loadMoreData: [...state.data],
  }),
});

// Nothing fills these slices yet.
export const onGenresReducer = createSlice({ loading: true, data: [] as GenreOption[] }, {});
export const onLanguagesReducer = createSlice({ loading: true, data: [] as LanguageOption[] }, {});
export const ottReducer = createSlice({ ottProviders: {} }, {});
