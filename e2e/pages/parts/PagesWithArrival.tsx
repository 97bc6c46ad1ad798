import type { ComponentType } from 'react';
import { Pressable, Text } from 'react-native';
import { NavigationContainer, useRoute } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { FlashMessageHost } from '@/components/ui/FlashMessageHost';
import { ROUTE_NAMES, TAB_NAMES, type RouteName } from '@/constants/routeNames';
import { StoreProvider } from '@/context-store/StoreProvider';
import { StoreGate } from '@/store/StoreGate';
import { useAppNavigation } from '@/utils/appNavigation';

const Stack = createStackNavigator();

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

type PagesWithArrivalProps = { start: RouteName; screens: Partial<Record<RouteName, ComponentType>> };

/** The app's pages, of which only a few are there. The others say that somebody has come to them. */
export const PagesWithArrival = ({ start, screens }: PagesWithArrivalProps) => (
  <SafeAreaProvider>
    <NavigationContainer>
      <StoreGate>
        <StoreProvider>
          <Stack.Navigator
            initialRouteName={start}
            screenOptions={{ animation: 'none', headerShown: false, cardStyle: { flex: 1 } }}
          >
            {PAGES.map((name) => (
              <Stack.Screen key={name} name={name} component={screens[name] ?? Arrival} />
            ))}
          </Stack.Navigator>
          <FlashMessageHost />
        </StoreProvider>
      </StoreGate>
    </NavigationContainer>
  </SafeAreaProvider>
);
