import { useEffect, useState } from 'react';
import { Pressable, ScrollView, Text } from 'react-native';
import { NavigationContainer, useRoute } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { corvidApi } from '@/api/corvidApi';
import { ROUTE_NAMES, TAB_NAMES } from '@/constants/routeNames';
import type { HomeWidgetEntry, SubscriptionPlan } from '@/constants/records';
import { StoreProvider } from '@/context-store/StoreProvider';
import { HomeWidget } from '@/scenes/home/HomeWidget';
import { StoreGate } from '@/store/StoreGate';
import { store } from '@/store/store';
import { useAppNavigation } from '@/utils/appNavigation';

const Stack = createStackNavigator();

/** `?broken=SECTION` adds a row that cannot be drawn: its heading is no text. */
const broken = new URLSearchParams(location.search).get('broken');
const BROKEN_ROW = broken && { section: broken, title: {} as string, template_name: 'movies_widget' };

/** Every widget of the server's list, all at once. */
function Widgets() {
  const [entries, setEntries] = useState<HomeWidgetEntry[]>([]);
  useEffect(() => {
    const data: SubscriptionPlan[] = [{ plan_code: 'strimzo_plus', name: 'Plus Pack' }];
    store.dispatch({ type: 'FETCH_PLANS_DATA_SUCCESS', payload: data });
    void corvidApi.getWidgetList({ menu: 'Home', platform: 'android' }).then(({ data: answer }) => {
      const list = answer?.data?.result?.[0]?.active ?? [];
      setEntries(BROKEN_ROW ? [BROKEN_ROW, ...list] : list);
    });
  }, []);
  return (
    <ScrollView>
      {entries.map((entry, index) => (
        <HomeWidget key={index} {...entry} template={entry.template_name} routeName="home" />
      ))}
    </ScrollView>
  );
}

/** Tells where a tap has led, and with which parameters. */
function Arrival() {
  const { name, params } = useRoute();
  const { goBack } = useAppNavigation();
  return (
    <Pressable accessibilityLabel="Back" onPress={goBack}>
      <Text testID="arrival">{JSON.stringify({ name, params })}</Text>
    </Pressable>
  );
}

const PAGES = [...new Set([...TAB_NAMES, ...ROUTE_NAMES])];

export const App = () => (
  <SafeAreaProvider>
    <NavigationContainer>
      <StoreGate>
        <StoreProvider>
          <Stack.Navigator
            initialRouteName="HomeScreen"
            screenOptions={{ animation: 'none', headerShown: false }}
          >
            {PAGES.map((name) => (
              <Stack.Screen key={name} name={name} component={name === 'HomeScreen' ? Widgets : Arrival} />
            ))}
          </Stack.Navigator>
        </StoreProvider>
      </StoreGate>
    </NavigationContainer>
  </SafeAreaProvider>
);
