import { View } from 'react-native';
import { WebView } from 'react-native-webview';
import { isWebPage } from './isWebPage';
import type { WebPageProps } from './WebPage';

const EVERYTHING = ['*'];
// Pages fill their own frames by way of "about:blank".
const staysOnTheWeb = ({ url }: { url: string }) => isWebPage(url) || /^about:(blank|srcdoc)/.test(url);

export function WebPage({ url, style, onLoadStart, onLoad }: WebPageProps) {
  if (!isWebPage(url)) return <View style={style} />;
  return (
    <WebView
      source={{ uri: url }}
      // Left to itself, the view hands whatever it does not load to other apps of the phone.
      originWhitelist={EVERYTHING}
      onShouldStartLoadWithRequest={staysOnTheWeb}
      style={style}
      javaScriptEnabled
      mediaPlaybackRequiresUserAction
      allowsInlineMediaPlayback
      allowsFullscreenVideo
      scalesPageToFit
      androidLayerType="software"
      onLoadStart={onLoadStart}
      onLoad={onLoad}
    />
  );
}
