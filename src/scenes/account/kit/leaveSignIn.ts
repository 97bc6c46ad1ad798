import type { AppNavigation } from '@/utils/appNavigation';

/** Whoever signs in from a page where they want to watch something comes back there. Everybody else goes on. */
export const leaveSignIn = (navigation: AppNavigation, goOn: () => void): void =>
  navigation.whenInFront(() => {
    const opener = navigation.watchPageBelow('SignInOrRegister');
    if (opener) navigation.returnTo(opener);
    else goOn();
  });
