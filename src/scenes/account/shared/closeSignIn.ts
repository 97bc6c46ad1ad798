import { PAGE_ROUTE_NAMES, TAB_NAMES, type RouteName } from '@/constants/routeNames';
import type { AppNavigation } from '@/utils/appNavigation';

const isRouteName = (name: string): name is RouteName =>
  [...PAGE_ROUTE_NAMES, ...TAB_NAMES].some((page) => page === name);

/** Opens `target`, usually the page where the sign-in began. If `target` isn't a page, goes back instead. */
export function closeSignIn(navigation: AppNavigation, target = ''): void {
  // Some callers pass "Home" for the Home tab.
  if (target === 'Home') navigation.navigate('HomeScreen');
  else if (isRouteName(target)) navigation.returnTo(target);
  else navigation.goBack();
}
