import { createBottomTabNavigator } from '@react-navigation/bottom-tabs';
import { NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';

const Stack = createStackNavigator();
const Tab = createBottomTabNavigator();
const BlankPage = () => null;

const Tabs = () => (
  <Tab.Navigator>
    <Tab.Screen name="Home" component={BlankPage} />
    <Tab.Screen name="For You" component={BlankPage} />
  </Tab.Navigator>
);

/** The app's navigation with two blank tabs, as a baseline for benchmarks of Strimzo's startup. */
export const App = () => (
  <NavigationContainer>
    <Stack.Navigator screenOptions={{ headerShown: false }}>
      <Stack.Screen name="Tabs" component={Tabs} />
    </Stack.Navigator>
  </NavigationContainer>
);
