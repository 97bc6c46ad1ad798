import { useState } from 'react';
import { useFonts } from 'expo-font';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { NavigationContainer, useRoute } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { KXSSOProvider } from '@/account/KXSSOContext';
import { VideoPlayer } from '@/components/player/VideoPlayer';
import { AppText } from '@/components/ui/AppText';
import { fonts } from '@/theme/fonts';

/** A player whose list of receivers is open. No page has a button for it yet. */
function Player() {
  const [isPanelOpen, setPanelOpen] = useState(true);
  return (
    <VideoPlayer
      uri="/media/film/master.m3u8"
      title="Low Tide"
      isFullScreen
      showPopup={isPanelOpen}
      setShowPopup={setPanelOpen}
    />
  );
}

const OtherPage = () => <AppText text={useRoute().name} textProps={{ role: 'heading' }} />;

const Stack = createStackNavigator();

export function App() {
  const [hasFonts] = useFonts(fonts);
  if (!hasFonts) return null;
  return (
    <SafeAreaProvider>
      <NavigationContainer>
        <KXSSOProvider>
          <Stack.Navigator screenOptions={{ headerShown: false, animation: 'none', cardStyle: { flex: 1 } }}>
            <Stack.Screen name="MovieDetail" component={Player} />
            <Stack.Screen name="TVLogin" component={OtherPage} />
          </Stack.Navigator>
        </KXSSOProvider>
      </NavigationContainer>
    </SafeAreaProvider>
  );
}
