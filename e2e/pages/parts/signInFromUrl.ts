import { setLoginSuccessData } from '@/store/actions/user';
import { store } from '@/store/store';

// Signs the user in if the URL contains "?signedIn", for pages that are tested both with and without a signed-in user.
if (new URLSearchParams(location.search).has('signedIn'))
  store.dispatch(setLoginSuccessData({ loginType: 'kx', userId: 'kx-7' }));
