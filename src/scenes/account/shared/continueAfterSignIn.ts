import type { AppNavigation } from '@/utils/appNavigation';

/** Returns to the title that the user wanted to watch if they signed in from there, or else opens the default page. */
export const continueAfterSignIn = (navigation: AppNavigation, openDefaultPage: () => void): void =>
  navigation.whenVisible(() => {
    const watchPage = navigation.findWatchPageBelow('SignInOrRegister');
    if (watchPage) navigation.returnTo(watchPage);
    else openDefaultPage();
  });
