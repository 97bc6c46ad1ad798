import type { UserProfileState } from '../types';
import { NO_PAGES } from './lists';

export const noUserTitles = {
  actualData: [],
  likedMoviesOrShows: [],
  hiddenMoviesOrShows: [],
  data: undefined,
} satisfies Partial<UserProfileState>;

/** The loading state of the lists. They share one set of page counters, for the most recently loaded list. */
export const initialLoadingState = {
  reviewedMoviesOrShows: [],
  filteredData: [],
  loading: true,
  hidenLoading: true,
  loadMore: false,
  ...NO_PAGES,
} satisfies Partial<UserProfileState>;

export const initialUserProfile: UserProfileState = {
  loginType: '',
  contactNumber: '',
  isLogin: false,
  first_name: '',
  last_name: '',
  name: '',
  emailId: '',
  profile_image_url: '',
  ...noUserTitles,
  userId: '',
  ...initialLoadingState,
};

/** The user's details after a sign-out. Other actions clear the remaining fields. */
export const signedOutProfile: Partial<UserProfileState> = {
  isLogin: false,
  first_name: '',
  last_name: '',
  name: '',
  emailId: '',
  profile_image_url: '',
};

/** The sign-on server calls users without a name "sso". */
export const getDisplayName = <Name>(name: Name) => (name === 'sso' ? 'User' : name);
