import { useCallback, useEffect, useLayoutEffect } from 'react';
import type { ViewStyle } from 'react-native';
import { createBottomTabNavigator } from '@react-navigation/bottom-tabs';
import {
  getFocusedRouteNameFromRoute,
  useFocusEffect,
  useNavigation,
  type NavigationProp,
  type ParamListBase,
} from '@react-navigation/native';
import type { TabName } from '@/constants/routeNames';
import { leaveApp, onBackKey } from '@/platform/backKey';
import { setSyncSubscriptionScreen } from '@/store/actions/user';
import { store } from '@/store/store';
import { screenLayout } from '../screenLayout';
import { preloadScreens } from '../screenLoader';
import { AppTabBar } from './AppTabBar';
import { TABS } from './tabs';

const Tab = createBottomTabNavigator();

const INITIAL_TAB: TabName = 'Premium';

/** Runs the initial tab's module early. Otherwise, Metro would only run it when the tab opens. */
export const loadInitialTabModule = () => void TABS.find(({ name }) => name === INITIAL_TAB)?.getComponent();

type TabState = { index: number; routes: { key: string }[] };
const isCurrent = (route: { key: string }, { routes, index }: TabState) => routes[index].key === route.key;

// Phones hide the other tabs automatically, but browsers would keep painting them underneath the current one.
const hiddenTabStyle = { visibility: 'hidden' } as ViewStyle;

/** The tabs stay mounted when the user leaves them, so coming back is instant. */
export function TabNavigator() {
  // Premium clears this flag when it reloads, so it must be set before Premium's effects run.
  useLayoutEffect(() => void store.dispatch(setSyncSubscriptionScreen(true)), []);
  useEffect(preloadScreens, []);

  const navigation = useNavigation<NavigationProp<ParamListBase>>();
  useFocusEffect(
    useCallback(
      () =>
        onBackKey(() => {
          const { routes, index } = navigation.getState();
          // The calendar (the tab `New`) isn't in the tab bar. Other tabs open it, and the back key returns to them.
          if (getFocusedRouteNameFromRoute(routes[index]) === 'New') return false;
          leaveApp();
          return true;
        }),
      [navigation],
    ),
  );

  return (
    <Tab.Navigator
      initialRouteName={INITIAL_TAB}
      backBehavior="history"
      screenOptions={({ route, navigation }) => ({
        headerShown: false,
        animation: 'none',
        sceneStyle: !isCurrent(route, navigation.getState()) && hiddenTabStyle,
      })}
      screenLayout={screenLayout}
      tabBar={(props) => <AppTabBar {...props} />}
    >
      {TABS.map(({ name, getComponent }) => (
        <Tab.Screen key={name} name={name} getComponent={getComponent} />
      ))}
    </Tab.Navigator>
  );
}
