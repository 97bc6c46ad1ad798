import type { AppNavigation } from '@/utils/appNavigation';

/** Returns to the title, match, tournament or TV activation where the sign-in began, or else opens the default page. */
export const continueAfterSignIn = (navigation: AppNavigation, openDefaultPage: () => void): void =>
  navigation.whenVisible(() => {
    const watchPage = navigation.findWatchPageBelow('SignInOrRegister');
    if (watchPage) navigation.returnTo(watchPage);
    else openDefaultPage();
  });
