import type { TitleRecord } from '@/constants/records';
import { SCREENS } from '@/constants/screens';
import { SORT_BY } from '@/constants/sortAndRefine';
import { mergeSaved } from '../savedRecords';
import { getPagination, NO_PAGES } from '../shared/lists';
import { createTitleActionCases } from '../shared/titleActions';
import {
  noUserTitles,
  getDisplayName,
  signedOutProfile,
  initialUserProfile,
} from '../shared/initialUserProfile';
import { createSlice } from '../createSlice';
import type { ListPage, LoginRecord, UserProfileState } from '../types';

type State = { userData: UserProfileState };

const withProfileChanges = ({ userData }: State, changes: Partial<UserProfileState>): State => ({
  userData: { ...userData, ...changes },
});

/** Sorts titles by a date or number. The newest or highest come first, and titles without a value last. */
function sortTitles(titles: readonly TitleRecord[], sortType: string): TitleRecord[] {
  const getSortValue = (title: TitleRecord) => {
    const value = title[sortType as keyof TitleRecord];
    const number = sortType === SORT_BY.RELEASE_YEAR ? Date.parse(String(value)) : Number(value ?? NaN);
    return Number.isNaN(number) ? -Infinity : number;
  };
  return [...titles].sort((a, b) =>
    getSortValue(a) === getSortValue(b) ? 0 : getSortValue(b) - getSortValue(a),
  );
}

const initialPaging = { ...NO_PAGES, loadMore: false };
const initialPagingAndFilter = { ...initialPaging, applyFilter: false, filteredData: [] };
const getPaging = ({ response }: ListPage<TitleRecord>) => ({
  ...getPagination(response),
  loadMore: false,
});

const titleActionCases = createTitleActionCases<State>([
  { kind: 'liked', path: 'userData.likedMoviesOrShows', unsortedKey: 'actualData' },
  { kind: 'hidden', path: 'userData.hiddenMoviesOrShows' },
]);

export const userDataReducer = createSlice({ userData: initialUserProfile } as State, {
  ...titleActionCases,
  /** Also stores a snapshot of the liked titles in `data`, which no page reads. */
  REMOVE_FROM_WATCHLIST: (state, title: TitleRecord) => {
    const nextState = titleActionCases.REMOVE_FROM_WATCHLIST(state, title);
    return withProfileChanges(nextState, { data: nextState.userData.likedMoviesOrShows });
  },

  ON_SUCCESS_LOGIN: (state, user: LoginRecord) =>
    withProfileChanges(state, {
      isLogin: true,
      loginType: user.loginType,
      name: getDisplayName(user.name),
      emailId: user.email,
      profile_image_url: user.profile_url,
      userId: user.userId,
      contactNumber: user.contactNumber,
    }),
  ON_SUCCESS_LOGOUT: (state) => withProfileChanges(state, { ...signedOutProfile, loginType: '' }),
  CLEAR_USER_TITLES: (state) => withProfileChanges(state, noUserTitles),
  CLEAR_USER_DATA: () => ({ userData: initialUserProfile }),
  SET_PROFILE_PIC: (state, profile_image_url: string) => withProfileChanges(state, { profile_image_url }),

  /** Merges the saved titles with those liked or hidden since the app started. */
  RETRIEVE_APP_STATE: (state, { userProfile }: { userProfile?: Partial<UserProfileState> }) => {
    if (!userProfile) return state;
    const mergeTitles = (list: 'likedMoviesOrShows' | 'hiddenMoviesOrShows') =>
      mergeSaved([], state.userData[list], userProfile[list]) as TitleRecord[];
    const likedMoviesOrShows = mergeTitles('likedMoviesOrShows');
    const hiddenMoviesOrShows = mergeTitles('hiddenMoviesOrShows');
    return withProfileChanges(state, {
      likedMoviesOrShows,
      actualData: likedMoviesOrShows,
      hiddenMoviesOrShows,
    });
  },

  SORT_DATA: (state, { pageName, sortType }: { pageName?: string; sortType?: string | null }) =>
    pageName === SCREENS.PROFILE_LIKED_MOVIES
      ? withProfileChanges(state, {
          likedMoviesOrShows:
            sortType === SORT_BY.RELEVANCE
              ? [...(state.userData.actualData ?? [])]
              : sortTitles(state.userData.likedMoviesOrShows ?? [], sortType ?? ''),
        })
      : state,

  INITIATE_FETCH_USER_LIKES: (state) =>
    withProfileChanges(state, { ...initialPagingAndFilter, loading: true, likedMoviesOrShows: [] }),
  FETCH_USER_LIKES_SUCCESS: (state, page: ListPage<TitleRecord>) =>
    withProfileChanges(state, {
      ...getPaging(page),
      loading: false,
      likedMoviesOrShows: page.data ?? [],
      actualData: page.data ?? [],
    }),
  FETCH_USER_LIKES_FAILURE: (state) => withProfileChanges(state, { ...initialPaging, loading: false }),
  INITIATE_FETCH_USER_HIDDENS: (state) =>
    withProfileChanges(state, { ...initialPagingAndFilter, hidenLoading: true, hiddenMoviesOrShows: [] }),
  FETCH_USER_HIDDENS_SUCCESS: (state, page: ListPage<TitleRecord>) =>
    withProfileChanges(state, {
      ...getPaging(page),
      hidenLoading: false,
      hiddenMoviesOrShows: page.data ?? [],
    }),
  FETCH_USER_HIDDENS_FAILURE: (state) => withProfileChanges(state, { ...initialPaging, hidenLoading: false }),
});
