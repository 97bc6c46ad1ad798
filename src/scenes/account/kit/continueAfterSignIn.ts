import type { AppNavigation } from '@/utils/appNavigation';

/** Returns users to the page where they wanted to watch something, if they signed in from there. Others go on. */
export const continueAfterSignIn = (navigation: AppNavigation, goOn: () => void): void =>
  navigation.whenInFront(() => {
    const opener = navigation.findWatchPageBelow('SignInOrRegister');
    if (opener) navigation.returnTo(opener);
    else goOn();
  });
