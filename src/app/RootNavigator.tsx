import { createStackNavigator } from '@react-navigation/stack';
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

export function RootNavigator() {
  return (
    <Stack.Navigator
      initialRouteName="SplashScreen"
      screenOptions={screenOptions}
      screenLayout={screenLayout}
    >
      {/* The navigator only reads these, with every draw. It draws none, and reads them sooner without keys. */}
      {ROUTE_NAMES.map((name) => (
        <Stack.Screen name={name} {...ROUTES[name]} />
      ))}
    </Stack.Navigator>
  );
}
