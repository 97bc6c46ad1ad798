import type { AppNavigation } from '@/utils/appNavigation';

/** Whoever signs in from the page of a title or match wants to watch it, and comes back there. Everybody else goes on. */
export const leaveSignIn = (navigation: AppNavigation, goOn: () => void): void =>
  navigation.whenInFront(() => {
    const titlePage = navigation.titlePageBelow('SignInOrRegister');
    if (titlePage) navigation.returnTo(titlePage);
    else goOn();
  });
