import type { ReactNode } from 'react';
import type { NavigationHelpers, ParamListBase } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { ErrorBoundary } from '@/components/page/error/ErrorBoundary';
import { PAGE_ROUTE_NAMES } from '@/constants/routeNames';
import { platformName } from '@/platform/platformName';
import { ROUTES } from './routes';
import { screenLayout } from './screenLayout';

const Stack = createStackNavigator();

// Pages slide in on iPhones, and appear immediately on Android. Not 'default': in browsers, its animation scales pages
// up, and lists that measure themselves during it stay too narrow.
const animation = platformName() === 'ios' ? 'slide_from_right' : 'none';

const cardStyle = {
  // Fill the window, or pages grow with their content in the browser, and push what is pinned to the bottom off screen.
  flex: 1,
  // Every page has its own background. A colour here would load a colour library at startup.
  backgroundColor: undefined,
};
const screenOptions = { headerShown: false, animation, cardStyle } as const;

type LayoutProps = { children: ReactNode; navigation: NavigationHelpers<ParamListBase> };

/** Opens Home if a page fails while it closes, when its own error boundary is already gone. */
const renderLayout = ({ children, navigation }: LayoutProps) => (
  <ErrorBoundary
    fallback={() => children}
    onFail={() =>
      navigation.reset({ index: 0, routes: [{ name: 'MainStack', params: { screen: 'HomeScreen' } }] })
    }
  >
    {children}
  </ErrorBoundary>
);

export function RootNavigator() {
  return (
    <Stack.Navigator
      initialRouteName="SplashScreen"
      screenOptions={screenOptions}
      layout={renderLayout}
      screenLayout={screenLayout}
    >
      {/* No keys: the navigator only reads the props of these elements, and never renders them. */}
      {PAGE_ROUTE_NAMES.map((name) => (
        <Stack.Screen name={name} {...ROUTES[name]} />
      ))}
    </Stack.Navigator>
  );
}
