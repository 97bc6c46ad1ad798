import type { ComponentType } from 'react';
import { Pressable } from 'react-native';
import {
  createNavigationContainerRef,
  DarkTheme,
  NavigationContainer,
  useRoute,
  type ParamListBase,
} from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { useFonts } from 'expo-font';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { KXSSOProvider } from '@/account/KXSSOContext';
import { useDefaultBackKey } from '@/app/useDefaultBackKey';
import { ScreenBackground } from '@/components/page/ScreenBackground';
import { AppText } from '@/components/ui/text/AppText';
import { FlashMessageHost } from '@/components/ui/popup/FlashMessageHost';
import { PAGE_ROUTE_NAMES, TAB_NAMES, type RouteName } from '@/constants/routeNames';
import { AppStateRestorer } from '@/context-store/AppStateRestorer';
import { StoreProvider } from '@/context-store/StoreProvider';
import { StoreGate } from '@/store/StoreGate';
import { fonts } from '@/theme/fonts';
import { useAppNavigation } from '@/utils/appNavigation';

const navigation = createNavigationContainerRef<ParamListBase>();
const Stack = createStackNavigator();

/** Shows the name and parameters of the page that a tap has opened. */
function RouteStub() {
  const { name, params } = useRoute();
  const { goBack } = useAppNavigation();
  return (
    <ScreenBackground>
      <AppText text={name} textProps={{ role: 'heading' }} />
      <Pressable accessibilityLabel="Back" onPress={goBack}>
        <AppText text={JSON.stringify({ name, params })} textProps={{ testID: 'opened-page' }} />
      </Pressable>
    </ScreenBackground>
  );
}

const ROUTE_NAMES = [...new Set([...TAB_NAMES, ...PAGE_ROUTE_NAMES])];

type RoutesWithStubsProps = { start: RouteName; screens: Partial<Record<RouteName, ComponentType>> };

/** All routes of the app. Those missing from `screens` only show their name and parameters. */
export function RoutesWithStubs({ start, screens }: RoutesWithStubsProps) {
  useDefaultBackKey(navigation);
  const [hasFonts] = useFonts(fonts);
  if (!hasFonts) return null;
  return (
    <SafeAreaProvider>
      <NavigationContainer ref={navigation} theme={DarkTheme}>
        <StoreGate>
          <StoreProvider>
            <AppStateRestorer>
              <KXSSOProvider>
                <Stack.Navigator
                  initialRouteName={start}
                  screenOptions={{ animation: 'none', headerShown: false, cardStyle: { flex: 1 } }}
                >
                  {ROUTE_NAMES.map((name) => (
                    <Stack.Screen key={name} name={name} component={screens[name] ?? RouteStub} />
                  ))}
                </Stack.Navigator>
                <FlashMessageHost />
              </KXSSOProvider>
            </AppStateRestorer>
          </StoreProvider>
        </StoreGate>
      </NavigationContainer>
    </SafeAreaProvider>
  );
}
