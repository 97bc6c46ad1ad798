import { setLoginSuccessData } from '@/store/actions/user';
import { store } from '@/store/store';

// For pages that are tried both ways: "/?signedIn".
if (new URLSearchParams(location.search).has('signedIn'))
  store.dispatch(setLoginSuccessData({ loginType: 'kx', userId: 'kx-7' }));
