import { setLoginSuccessData } from '@/store/actions/user';
import { store } from '@/store/store';

// Signs the user in if the URL contains "?signedIn".
if (new URLSearchParams(location.search).has('signedIn'))
  store.dispatch(setLoginSuccessData({ loginType: 'kx', userId: 'kx-7' }));
