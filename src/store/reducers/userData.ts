import type { TitleRecord } from '@/constants/records';
import { SCREENS } from '@/constants/screens';
import { SORT_BY } from '@/constants/sortAndRefine';
import { mergeSaved } from '../savedRecords';
import { countersOf, NO_PAGES } from '../shared/lists';
import { reactionCases } from '../shared/reactions';
import {
  noUserTitles,
  getDisplayName,
  signedOutProfile,
  initialUserProfile,
} from '../shared/initialUserProfile';
import { slice } from '../slice';
import type { ListPage, LoginRecord, UserProfileState } from '../types';

type State = { userData: UserProfileState };

const change = ({ userData }: State, changes: Partial<UserProfileState>): State => ({
  userData: { ...userData, ...changes },
});

/** Titles without a date or a number come last. */
function sortedTitles(titles: readonly TitleRecord[], sortType: string): TitleRecord[] {
  const weight = (title: TitleRecord) => {
    const value = title[sortType as keyof TitleRecord];
    const number = sortType === SORT_BY.RELEASE_YEAR ? Date.parse(String(value)) : Number(value ?? NaN);
    return Number.isNaN(number) ? -Infinity : number;
  };
  return [...titles].sort((a, b) => (weight(a) === weight(b) ? 0 : weight(b) - weight(a)));
}

const noPages = { ...NO_PAGES, loadMore: false };
const startedLoad = { ...noPages, applyFilter: false, filteredData: [] };
const pagesAfter = ({ response }: ListPage<TitleRecord>) => ({ ...countersOf(response), loadMore: false });

const reactions = reactionCases<State>([
  { list: 'liked', at: 'userData.likedMoviesOrShows', unsorted: 'actualData' },
  { list: 'hidden', at: 'userData.hiddenMoviesOrShows' },
]);

/** The signed-in user, and the titles they have liked and hidden. */
export const userDataReducer = slice({ userData: initialUserProfile } as State, {
  ...reactions,
  REMOVE_FROM_WATCHLIST: (state, title: TitleRecord) => {
    const after = reactions.REMOVE_FROM_WATCHLIST(state, title);
    return change(after, { data: after.userData.likedMoviesOrShows });
  },

  ON_SUCCESS_LOGIN: (state, user: LoginRecord) =>
    change(state, {
      isLogin: true,
      loginType: user.loginType,
      name: getDisplayName(user.name),
      emailId: user.email,
      profile_image_url: user.profile_url,
      userId: user.userId,
      contactNumber: user.contactNumber,
    }),
  ON_SUCCESS_LOGOUT: (state) => change(state, { ...signedOutProfile, loginType: '' }),
  CLEAR_USER_TITLES: (state) => change(state, noUserTitles),
  CLEAR_USER_DATA: () => ({ userData: initialUserProfile }),
  SET_PROFILE_PIC: (state, profile_image_url: string) => change(state, { profile_image_url }),

  /** Both stores share the stored titles. They are merged with what the user has liked or hidden in the meantime. */
  RETRIEVE_APP_STATE: (state, { userProfile }: { userProfile?: Partial<UserProfileState> }) => {
    if (!userProfile) return state;
    const joined = (list: 'likedMoviesOrShows' | 'hiddenMoviesOrShows') =>
      mergeSaved([], state.userData[list], userProfile[list]) as TitleRecord[];
    const likedMoviesOrShows = joined('likedMoviesOrShows');
    const hiddenMoviesOrShows = joined('hiddenMoviesOrShows');
    return change(state, { likedMoviesOrShows, actualData: likedMoviesOrShows, hiddenMoviesOrShows });
  },

  SORT_DATA: (state, { pageName, sortType }: { pageName?: string; sortType?: string | null }) =>
    pageName === SCREENS.PROFILE_LIKED_MOVIES
      ? change(state, {
          likedMoviesOrShows:
            sortType === SORT_BY.RELEVANCE
              ? [...(state.userData.actualData ?? [])]
              : sortedTitles(state.userData.likedMoviesOrShows ?? [], sortType ?? ''),
        })
      : state,

  INITIATE_FETCH_USER_LIKES: (state) =>
    change(state, { ...startedLoad, loading: true, likedMoviesOrShows: [] }),
  FETCH_USER_LIKES_SUCCESS: (state, page: ListPage<TitleRecord>) =>
    change(state, {
      ...pagesAfter(page),
      loading: false,
      likedMoviesOrShows: page.data ?? [],
      actualData: page.data ?? [],
    }),
  FETCH_USER_LIKES_FAILURE: (state) => change(state, { ...noPages, loading: false }),
  INITIATE_FETCH_USER_HIDDENS: (state) =>
    change(state, { ...startedLoad, hidenLoading: true, hiddenMoviesOrShows: [] }),
  FETCH_USER_HIDDENS_SUCCESS: (state, page: ListPage<TitleRecord>) =>
    change(state, { ...pagesAfter(page), hidenLoading: false, hiddenMoviesOrShows: page.data ?? [] }),
  FETCH_USER_HIDDENS_FAILURE: (state) => change(state, { ...noPages, hidenLoading: false }),
});
