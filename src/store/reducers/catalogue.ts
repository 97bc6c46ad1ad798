import type { ProviderRecord } from '@/constants/records';
import { slice } from '../slice';
import type { GenreOption, LanguageOption } from '../types';

type Ranked = { order?: number; provider?: ProviderRecord };
type Services = { loading: boolean; data: ProviderRecord[]; loadMoreData?: (ProviderRecord | Ranked)[] };

/** Streaming services: the first ones, and the longer list for the full grid. */
export const providerReducer = slice({ loading: true, data: [], loadMoreData: [] } as Services, {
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
  FETCH_SERVICE_PROVIDERS_LOAD_MORE_SUCCESS: (state, { rank }: { rank?: Ranked[] }) => ({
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
export const onGenresReducer = slice({ loading: true, data: [] as GenreOption[] }, {});
export const onLanguagesReducer = slice({ loading: true, data: [] as LanguageOption[] }, {});
export const ottReducer = slice({ ottProviders: {} }, {});
