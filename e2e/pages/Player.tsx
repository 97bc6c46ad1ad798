import { useEffect, useRef, useState } from 'react';
import { useFonts } from 'expo-font';
import { StyleSheet, TouchableOpacity, View } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { DarkTheme, NavigationContainer, useRoute } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { KXSSOProvider } from '@/account/KXSSOContext';
import { color } from '@/theme/colors';
import { TrackPickerSheet, type TrackPickerSheetHandle } from '@/components/player/TrackPickerSheet';
import type { ResumePoint, VideoMeta, VideoPlayerHandle } from '@/components/player/playerTypes';
import { VideoPlayer } from '@/components/player/VideoPlayer';
import { mediaProgressRuntime } from '@/components/player/mediaProgressRuntime';
import { AppText } from '@/components/ui/AppText';
import type { TitleRecord } from '@/constants/records';
import { lockLandscape, lockPortrait } from '@/platform/orientation';
import { setLoginSuccessData } from '@/store/actions/user';
import { store } from '@/store/store';
import { fonts } from '@/theme/fonts';
import { useAppNavigation } from '@/utils/appNavigation';

const address = new URLSearchParams(window.location.search);
if (!address.has('guest')) store.dispatch(setLoginSuccessData({ loginType: 'kx', userId: 'kx-7' }));

const isFilm = address.get('kind') === 'movie';
const PROVIDER = { _id: 'p1', name: 'Sun NXT' };
const TITLE: TitleRecord = {
  _id: 't1',
  id: 't1',
  strimzo_id: 'z1',
  name: 'Low Tide',
  content_type: isFilm ? 'movie' : 'show',
  release_year: 2024,
  primary_language: { name: 'Tamil' },
  genres: [{ name: 'Drama' }, { name: 'Crime' }],
  where_to_watch: [{ provider: PROVIDER, subscription_type: 'subscription' }],
};
const STREAMS = ['/media/film/master.m3u8', '/media/film/manifest.mpd'];

/** A title's page in short: a trailer that becomes the title itself, with progress and languages. */
function TitlePage() {
  const player = useRef<VideoPlayerHandle>(null);
  const picker = useRef<TrackPickerSheetHandle>(null);
  const [isFullScreen, setFullScreen] = useState(false);
  const [episode, setEpisode] = useState(0);
  const [resumePoint, setResumePoint] = useState<ResumePoint>({ progress: 0, duration: 0 });
  const [isCastPanelOpen, setCastPanelOpen] = useState(false);
  const [isTvActive, setTvActive] = useState(false);
  const [tracks, setTracks] = useState<VideoMeta>({ selectedSubtitle: { type: 'disabled', value: null } });
  const navigation = useAppNavigation();

  useEffect(() => {
    if (!isTvActive || isCastPanelOpen) return;
    const timer = setTimeout(() => setTvActive(false), 3000);
    return () => clearTimeout(timer);
  }, [isTvActive, isCastPanelOpen]);

  const toggleFullScreen = () => {
    (isFullScreen ? lockPortrait : lockLandscape)();
    setFullScreen(!isFullScreen);
  };
  const play = (progress: number) => {
    setResumePoint({ progress, duration: 60 });
    toggleFullScreen();
  };
  const url = address.get('url') ?? STREAMS[episode];
  const videoMeta: VideoMeta = {
    url,
    trailerUrl: '/media/trailer.mp4',
    posterUrl: `${window.location.origin}/images/backdrops/low-tide.webp`,
    strimzoId: `z1-e${episode + 1}`,
    providerId: PROVIDER._id,
    ...tracks,
  };

  return (
    <View style={styles.page}>
      <VideoPlayer
        ref={player}
        uri={isFullScreen ? url : videoMeta.trailerUrl}
        videoMeta={videoMeta}
        isFullScreen={isFullScreen}
        onFullScreen={toggleFullScreen}
        progressData={resumePoint}
        data={TITLE}
        provider={{ provider: PROVIDER, primary_language: { name: 'Tamil' } }}
        title={isFilm ? 'X-Ray' : `Low Tide • S1 E${episode + 1} - The Boat`}
        resumeButtonPlayerTitle={`Season 1 : Episode ${episode + 1}`}
        isMovie={isFilm}
        isLastEpisode={episode === 1}
        source="HomeScreen"
        sectionTitle="Trending"
        callBackDataFromVideoPlayer={(_origin, provider, progress, status, isLeaving) => {
          if (isLeaving) setResumePoint({ progress, duration: status.duration ?? 0 });
          void mediaProgressRuntime({
            strimzo_id: `z1-e${episode + 1}`,
            provider,
            progress,
            duration: status.duration,
            is_watching: !status.paused,
            is_partner_content: true,
            continue_watching: !status.ended,
            content_type: TITLE.content_type,
            show_id: 't1',
          });
        }}
        onVideoLoad={({ audioTracks, textTracks }) =>
          setTracks((earlier) => ({
            ...earlier,
            audioTracks,
            implicitSubtitles: textTracks,
            selectedAudio: { type: 'language', value: 'en' },
          }))
        }
        onPressLanguage={() => picker.current?.show()}
        onPressNextEpisode={() => (episode === 1 ? toggleFullScreen() : setEpisode(episode + 1))}
        onPressPlayNextSuggestionMovie={(title) => {
          toggleFullScreen();
          navigation.navigate('MovieDetail', { name: title.name });
        }}
        showPopup={isCastPanelOpen}
        setShowPopup={setCastPanelOpen}
        activeTv={isTvActive}
        checkActivateTV={setTvActive}
      />
      <Button text="Watch" onPress={() => play(0)} />
      <Button text="Resume" onPress={() => play(resumePoint.progress || 20)} />
      <Button
        text="Cast"
        onPress={() => {
          setCastPanelOpen(true);
          play(0);
        }}
      />
      <AppText text={`Resumes at ${Math.floor(resumePoint.progress)}`} />
      <TrackPickerSheet
        ref={picker}
        {...tracks}
        onSelectSubtitle={(selectedSubtitle) => setTracks((earlier) => ({ ...earlier, selectedSubtitle }))}
        onSelectAudio={(selectedAudio) => {
          setTracks((earlier) => ({ ...earlier, selectedAudio }));
          player.current?.onPlayPause(false);
        }}
        onCancel={() => player.current?.onPlayPause(false)}
      />
    </View>
  );
}

const Button = ({ text, onPress }: { text: string; onPress: () => void }) => (
  <TouchableOpacity accessibilityRole="button" onPress={onPress} style={styles.button}>
    <AppText text={text} />
  </TouchableOpacity>
);

const OtherPage = () => <AppText text={useRoute().name} textProps={{ role: 'heading' }} />;

const Stack = createStackNavigator();

export function App() {
  const [hasFonts] = useFonts(fonts);
  if (!hasFonts) return null;
  return (
    <SafeAreaProvider>
      <NavigationContainer theme={DarkTheme}>
        <KXSSOProvider>
          <Stack.Navigator screenOptions={{ headerShown: false, animation: 'none', cardStyle: { flex: 1 } }}>
            <Stack.Screen name="ShowDetail" component={TitlePage} />
            <Stack.Screen name="MovieDetail" component={OtherPage} />
            <Stack.Screen name="TVLogin" component={OtherPage} />
          </Stack.Navigator>
        </KXSSOProvider>
      </NavigationContainer>
    </SafeAreaProvider>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.background },
  button: { padding: 14 },
});
