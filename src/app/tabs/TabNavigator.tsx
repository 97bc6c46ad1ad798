import { useCallback, useEffect } from 'react';
import { createBottomTabNavigator } from '@react-navigation/bottom-tabs';
import { useFocusEffect } from '@react-navigation/native';
import type { TabName } from '@/constants/routeNames';
import { leaveApp, onBackKey } from '@/platform/backKey';
import { store } from '@/store/store';
import { AppTabBar } from './AppTabBar';
import { TABS } from './tabs';

const Tab = createBottomTabNavigator();

// Premium takes this place as soon as it has a screen.
const FIRST_TAB: TabName = 'HomeScreen';

/** The tabs stay mounted when one leaves them, so coming back shows them at once. */
export function TabNavigator() {
  useEffect(() => {
    store.dispatch({ type: 'SYNC_SUBSCRIPTION_SCREEN', payload: true });
  }, []);

  useFocusEffect(
    useCallback(
      () =>
        onBackKey(() => {
          leaveApp();
          return true;
        }),
      [],
    ),
  );

  return (
    <Tab.Navigator
      initialRouteName={FIRST_TAB}
      backBehavior="history"
      screenOptions={{ headerShown: false, animation: 'none' }}
      tabBar={(bar) => <AppTabBar {...bar} />}
    >
      {TABS.map(({ name, getComponent, initialParams }) => (
        <Tab.Screen key={name} name={name} getComponent={getComponent} initialParams={initialParams} />
      ))}
    </Tab.Navigator>
  );
}
