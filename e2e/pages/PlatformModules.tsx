import { useRef, useState, useSyncExternalStore, type ReactNode } from 'react';
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { AdBanner } from '@/platform/AdBanner';
import { appStorePurchase } from '@/platform/payment/appStorePurchase';
import { paymentGateway } from '@/platform/payment/paymentGateway';
import { Html } from '@/platform/Html';
import { MeasuredText } from '@/platform/MeasuredText';
import { CameraPreview } from '@/platform/photos/CameraPreview';
import { photoPicker } from '@/platform/photos/photoPicker';
import { appleSignIn } from '@/platform/signIn/appleSignIn';
import { facebookSignIn } from '@/platform/signIn/facebookSignIn';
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

/** Renders components of `src/platform`, and logs what its modules return. */
export function App() {
  const [log, setLog] = useState<string[]>([]);
  const [isPlaying, setIsPlaying] = useState(false);
  const [stream, setStream] = useState(STREAMS.HLS);
  const video = useRef<VideoSurfaceHandle>(null);
  const castState = useSyncExternalStore(cast.onChange, cast.state, cast.state);
  const logAs = (subject: string) => (value?: unknown) =>
    setLog((previousLines) => [
      `${subject} ${value === undefined ? '' : JSON.stringify(value)}`,
      ...previousLines,
    ]);

  const startListening = () => {
    speech.setHandlers({
      onStart: logAs('speech starts'),
      onPartialResults: logAs('speech part'),
      onResults: logAs('speech result'),
      onVolume: () => {},
      onError: logAs('speech error'),
      onEnd: logAs('speech ends'),
    });
    void speech.start('en-US');
  };

  return (
    <ScrollView style={styles.page} contentContainerStyle={styles.content}>
      <View style={styles.buttons}>
        <Button onPress={() => googleSignIn.signIn().then(logAs('Google'))}>Google</Button>
        <Button onPress={() => facebookSignIn.signIn().then(logAs('Facebook'))}>Facebook</Button>
        <Button onPress={() => appleSignIn.signIn().then(logAs('Apple'))}>Apple</Button>
        <Button
          onPress={() =>
            paymentGateway
              .checkout({
                key: 'k',
                name: 'Strimzo One',
                description: 'Three months',
                amount: 29900,
                order_id: 'order_1',
              })
              .then(logAs('payment'))
          }
        >
          Pay
        </Button>
        <Button onPress={() => appStorePurchase.buy('strimzo_one').then(logAs('store'))}>App Store</Button>
        <Button
          onPress={() =>
            photoPicker
              .pick({ from: 'library', size: 375, title: 'Edit Photo', color: color.background })
              .then((photo) => logAs('photo')(photo?.slice(0, 30)))
          }
        >
          Photo
        </Button>
        <Button onPress={startListening}>Speak</Button>
        <Button onPress={() => cast.connect(castState.receivers[0].deviceId).then(logAs('cast'))}>
          Cast
        </Button>
        <Button onPress={() => setIsPlaying(!isPlaying)}>{isPlaying ? 'Pause' : 'Play'}</Button>
        {Object.entries(STREAMS).map(([name, url]) => (
          <Button key={name} onPress={() => setStream(url)}>
            {name}
          </Button>
        ))}
        <Button onPress={() => video.current?.seek(5, 0)}>Seek</Button>
      </View>
      <Text style={styles.log} testID="log">
        {log.slice(0, 12).join('\n')}
      </Text>
      <MeasuredText style={styles.text} numberOfLines={3} onLinesChange={logAs('lines')}>
        {SYNOPSIS}
      </MeasuredText>
      <YouTubePlayer
        videoId="sampleTrail"
        height={200}
        play={isPlaying}
        onReady={logAs('YouTube ready')}
        onChangeState={logAs('YouTube')}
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
        onLoadStart={logAs('video load starts')}
        onLoad={({ audioTracks, textTracks }) =>
          logAs('video load')([...audioTracks, ...textTracks].map(({ language }) => language))
        }
        onSeek={logAs('video seek')}
        onEnd={logAs('video end')}
        onError={logAs('video error')}
      />
      <AdBanner adUnitID="/000/Strimzo_Android_Home_1" size="banner" onLoaded={logAs('ad')} />
      <AdBanner adUnitID="/000/Strimzo_Android_Home_2" size="mediumRectangle" />
      <Html
        style={styles.text}
        onPressLink={logAs('link')}
        html={`<h2>The keeper</h2><p>${SYNOPSIS} <i>In cinemas</i> and <a href="https://strimzo.example/a">elsewhere</a>.</p>
          <ol><li>First<li>Second</ol><ul><li>Loose</li></ul><script>alert(1)</script><img src="x" onerror="alert(2)">`}
      />
      <CameraPreview style={{ height: 200 }} />
      <WebPage
        url={`${globalThis.location?.origin}/site/trailer`}
        style={{ height: 160 }}
        onLoadStart={logAs('page starts')}
        onLoad={logAs('page')}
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
  log: { minHeight: 130, color: color.activeText, fontSize: 11, lineHeight: 15 },
  text: { color: color.white, fontSize: 14, lineHeight: 19 },
});
