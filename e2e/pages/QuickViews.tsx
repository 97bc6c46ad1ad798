import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { corvidApi } from '@/api/corvidApi';
import { ROUTES } from '@/app/routes';
import { screenLayout } from '@/app/screenLayout';
import { RecommendationFeedList } from '@/components/feed/RecommendationFeedList';
import { SCREENS } from '@/constants/screens';
import type { TitleRecord } from '@/constants/records';
import { StoreProvider } from '@/context-store/StoreProvider';
import { HomeWidget } from '@/scenes/home/HomeWidget';
import { StoreGate } from '@/store/StoreGate';
import './parts/signInFromUrl';

const Stack = createStackNavigator();

/** A row of free films, and a week of the streaming calendar. */
function Cards() {
  const [titles, setTitles] = useState<TitleRecord[]>([]);
  useEffect(() => {
    void corvidApi.fetchNewRelease().then(({ data: response }) => setTitles(response?.data?.result ?? []));
  }, []);
  return (
    <View style={{ flex: 1 }}>
      <HomeWidget section="widget_free_movies" template="movies_widget" title="Free Movies" />
      <RecommendationFeedList
        pageName={SCREENS.NEW}
        getCalendarWeek={() => 'Releasing this week'}
        data={titles}
      />
    </View>
  );
}

export const App = () => (
  <SafeAreaProvider>
    <NavigationContainer>
      <StoreGate>
        <StoreProvider>
          <Stack.Navigator
            screenLayout={screenLayout}
            screenOptions={{ animation: 'none', headerShown: false, cardStyle: { flex: 1 } }}
          >
            <Stack.Screen name="New" component={Cards} />
            <Stack.Screen name="IntermediateScreen" {...ROUTES.IntermediateScreen} />
            <Stack.Screen name="MovieDetail" {...ROUTES.MovieDetail} />
          </Stack.Navigator>
        </StoreProvider>
      </StoreGate>
    </NavigationContainer>
  </SafeAreaProvider>
);
