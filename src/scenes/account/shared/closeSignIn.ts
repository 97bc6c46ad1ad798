import { PAGE_NAMES, TAB_NAMES, type RouteName } from '@/constants/routeNames';
import type { AppNavigation } from '@/utils/appNavigation';

const isRouteName = (name: string): name is RouteName =>
  [...PAGE_NAMES, ...TAB_NAMES].some((page) => page === name);

/** Returns to the page where the sign-in began, or goes back one page if `target` isn't the name of a page. */
export function closeSignIn(navigation: AppNavigation, target = ''): void {
  if (target === 'Home') navigation.navigate('HomeScreen');
  else if (isRouteName(target)) navigation.returnTo(target);
  else navigation.goBack();
}
