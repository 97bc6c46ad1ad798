import type { ReactNode } from 'react';
import type { NavigationHelpers, ParamListBase } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { ErrorBoundary } from '@/components/page/error/ErrorBoundary';
import { ROUTE_NAMES } from '@/constants/routeNames';
import { platformName } from '@/platform/platformName';
import { ROUTES } from './routes';
import { screenLayout } from './screenLayout';

const Stack = createStackNavigator();

// The browser's own default lets pages grow, and lists that measure themselves meanwhile stay too narrow.
const animation = platformName() === 'ios' ? 'slide_from_right' : 'none';

const cardStyle = {
  // Without a fixed height a page in the browser grows with its content, and what is pinned to its bottom is out of sight.
  flex: 1,
  // Every page brings its own ground. Without a colour here, no library for colours loads at the start.
  backgroundColor: undefined,
};
const screenOptions = { headerShown: false, animation, cardStyle } as const;

type LayoutProps = { children: ReactNode; navigation: NavigationHelpers<ParamListBase> };

/** A page that fails while it is left has no boundary of its own any more. Like other failures, this leads Home. */
const aroundAllPages = ({ children, navigation }: LayoutProps) => (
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
      layout={aroundAllPages}
      screenLayout={screenLayout}
    >
      {/* The navigator only reads these, with every draw. It draws none, and reads them sooner without keys. */}
      {ROUTE_NAMES.map((name) => (
        <Stack.Screen name={name} {...ROUTES[name]} />
      ))}
    </Stack.Navigator>
  );
}
