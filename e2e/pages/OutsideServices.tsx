import { useRef, useState, useSyncExternalStore, type ReactNode } from 'react';
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { AdBanner } from '@/platform/AdBanner';
import { appStorePurchase } from '@/platform/buying/appStorePurchase';
import { payment } from '@/platform/buying/payment';
import { Html } from '@/platform/Html';
import { MeasuredText } from '@/platform/MeasuredText';
import { CameraPreview } from '@/platform/photos/CameraPreview';
import { imagePicker } from '@/platform/photos/imagePicker';
import { appleSignIn } from '@/platform/signIn/appleSignIn';
import { facebookLogin } from '@/platform/signIn/facebookLogin';
import { googleSignIn } from '@/platform/signIn/googleSignIn';
import { speech } from '@/platform/speech';
import { cast } from '@/platform/video/cast';
import { VideoSurface, type VideoSurfaceHandle } from '@/platform/video/VideoSurface';
import { YouTubePlayer } from '@/platform/video/YouTubePlayer';
import { WebPage } from '@/platform/WebPage';
import { color } from '@/theme/colors';

const STREAMS = {
  HLS: '/media/film/master.m3u8',
  DASH: '/media/film/manifest.mpd',
  File: '/media/trailer.mp4',
  Missing: '/media/missing.m3u8',
};

const SYNOPSIS =
  'A retired lighthouse keeper takes in a runaway drummer during the monsoon, and together they rebuild the boat that once carried a whole village to safety and back.';

/** Everything that third-party services render or return, on one page. */
export function App() {
  const [news, setNews] = useState<string[]>([]);
  const [isPlaying, setPlaying] = useState(false);
  const [stream, setStream] = useState(STREAMS.HLS);
  const video = useRef<VideoSurfaceHandle>(null);
  const receivers = useSyncExternalStore(cast.onChange, cast.state, cast.state);
  const tell = (subject: string) => (fact?: unknown) =>
    setNews((earlier) => [`${subject} ${fact === undefined ? '' : JSON.stringify(fact)}`, ...earlier]);

  const listen = () => {
    speech.listen({
      onStart: tell('speech starts'),
      onPartialResults: tell('speech part'),
      onResults: tell('speech result'),
      onVolume: () => {},
      onProblem: tell('speech problem'),
      onEnd: tell('speech ends'),
    });
    void speech.start('en-US');
  };

  return (
    <ScrollView style={styles.page} contentContainerStyle={styles.content}>
      <View style={styles.buttons}>
        <Button onPress={() => googleSignIn.signIn().then(tell('Google'))}>Google</Button>
        <Button onPress={() => facebookLogin.signIn().then(tell('Facebook'))}>Facebook</Button>
        <Button onPress={() => appleSignIn.signIn().then(tell('Apple'))}>Apple</Button>
        <Button
          onPress={() =>
            payment
              .checkout({
                key: 'k',
                name: 'Strimzo One',
                description: 'Three months',
                amount: 29900,
                order_id: 'order_1',
              })
              .then(tell('payment'))
          }
        >
          Pay
        </Button>
        <Button onPress={() => appStorePurchase.buy('strimzo_one').then(tell('store'))}>App Store</Button>
        <Button
          onPress={() =>
            imagePicker
              .pick({ from: 'library', size: 375, title: 'Edit Photo', color: color.background })
              .then((picture) => tell('picture')(picture?.slice(0, 30)))
          }
        >
          Photo
        </Button>
        <Button onPress={listen}>Speak</Button>
        <Button onPress={() => cast.connect(receivers.receivers[0].deviceId).then(tell('cast'))}>Cast</Button>
        <Button onPress={() => setPlaying(!isPlaying)}>{isPlaying ? 'Pause' : 'Play'}</Button>
        {Object.entries(STREAMS).map(([name, address]) => (
          <Button key={name} onPress={() => setStream(address)}>
            {name}
          </Button>
        ))}
        <Button onPress={() => video.current?.seek(5, 0)}>Seek</Button>
      </View>
      <Text style={styles.news} testID="news">
        {news.slice(0, 12).join('\n')}
      </Text>
      <MeasuredText style={styles.text} numberOfLines={3} onLines={tell('lines')}>
        {SYNOPSIS}
      </MeasuredText>
      <YouTubePlayer
        videoId="sampleTrail"
        height={200}
        play={isPlaying}
        onReady={tell('YouTube ready')}
        onChangeState={tell('YouTube')}
      />
      <VideoSurface
        ref={video}
        uri={stream}
        subtitles={
          stream === STREAMS.DASH
            ? [{ language: 'en', title: 'English', type: 'text/vtt', uri: '/media/film/english.vtt' }]
            : []
        }
        selectedSubtitle={{ type: 'language', value: 'en' }}
        selectedAudio={{ type: 'language', value: 'en' }}
        protection={{ kind: 'widevine', licenseUrl: '/drm/proxy', token: 'sample' }}
        paused={!isPlaying}
        style={{ height: 200 }}
        onLoadStart={tell('video load starts')}
        onLoad={({ audioTracks, textTracks }) =>
          tell('video load')([...audioTracks, ...textTracks].map(({ language }) => language))
        }
        onSeek={tell('video seek')}
        onEnd={tell('video end')}
        onError={tell('video error')}
      />
      <AdBanner adUnitID="/000/Strimzo_Android_Home_1" size="banner" onLoaded={tell('ad')} />
      <AdBanner adUnitID="/000/Strimzo_Android_Home_2" size="mediumRectangle" />
      <Html
        style={styles.text}
        onPressLink={tell('link')}
        html={`<h2>The keeper</h2><p>${SYNOPSIS} <i>In cinemas</i> and <a href="https://strimzo.example/a">elsewhere</a>.</p>
          <ol><li>First<li>Second</ol><ul><li>Loose</li></ul><script>alert(1)</script><img src="x" onerror="alert(2)">`}
      />
      <CameraPreview style={{ height: 200 }} />
      <WebPage
        url={`${globalThis.location?.origin}/site/trailer`}
        style={{ height: 160 }}
        onLoadStart={tell('page starts')}
        onLoad={tell('page')}
      />
    </ScrollView>
  );
}

function Button({ children, onPress }: { children: ReactNode; onPress: () => void }) {
  return (
    <Pressable accessibilityRole="button" onPress={onPress} style={styles.button}>
      <Text style={styles.buttonText}>{children}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.background },
  content: { gap: 12, padding: 12, alignItems: 'stretch' },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  button: { paddingHorizontal: 10, paddingVertical: 6, borderRadius: 6, backgroundColor: '#2B1259' },
  buttonText: { color: color.white },
  news: { minHeight: 130, color: color.activeText, fontSize: 11, lineHeight: 15 },
  text: { color: color.white, fontSize: 14, lineHeight: 19 },
});
