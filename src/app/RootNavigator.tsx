import type { ReactNode } from 'react';
import type { NavigationHelpers, ParamListBase } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { ErrorBoundary } from '@/components/page/error/ErrorBoundary';
import { PAGE_ROUTE_NAMES } from '@/constants/routeNames';
import { platformName } from '@/platform/platformName';
import { ROUTES } from './routes';
import { screenLayout } from './screenLayout';

const Stack = createStackNavigator();

// Pages slide in on iPhones, and appear immediately on Android. Don't use 'default', because its animation scales pages
// up in browsers, and lists that measure themselves in the meantime stay too narrow.
const animation = platformName() === 'ios' ? 'slide_from_right' : 'none';

const cardStyle = {
  // Without this, pages grow with their content in browsers, and elements pinned to the bottom end up off screen.
  flex: 1,
  // Every page has its own background, and setting a colour here would load a colour library at startup.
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
      {/* These need no keys, because the navigator only reads their props, and never renders them. */}
      {PAGE_ROUTE_NAMES.map((name) => (
        <Stack.Screen name={name} {...ROUTES[name]} />
      ))}
    </Stack.Navigator>
  );
}
