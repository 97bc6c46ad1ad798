import { setLoginSuccessData } from '@/store/actions/user';
import { store } from '@/store/store';

// Signs in with "/?signedIn", for pages that are tested both ways.
if (new URLSearchParams(location.search).has('signedIn'))
  store.dispatch(setLoginSuccessData({ loginType: 'kx', userId: 'kx-7' }));
