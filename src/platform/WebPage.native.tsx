import { useEffect, useRef } from 'react';
import { View } from 'react-native';
import { WebView } from 'react-native-webview';
import { isWebPage } from './isWebPage';
import type { WebPageProps } from './WebPage';

const EVERYTHING = ['*'];
// Pages fill their own frames by way of "about:blank".
const staysOnTheWeb = ({ url }: { url: string }) => isWebPage(url) || /^about:(blank|srcdoc)/.test(url);

// No script reaches into the frames of other sites, so they begin anew.
const PAUSE = `
  document.querySelectorAll('video, audio').forEach((media) => media.pause());
  document.querySelectorAll('iframe[src]').forEach((frame) => { frame.src = frame.src; });
  true`;

export function WebPage({ url, style, isLeft, onLoadStart, onLoad }: WebPageProps) {
  const page = useRef<WebView>(null);
  useEffect(() => {
    if (isLeft) page.current?.injectJavaScript(PAUSE);
  }, [isLeft]);
  if (!isWebPage(url)) return <View style={style} />;
  return (
    <WebView
      ref={page}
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
      onLoadStart={onLoadStart}
      onLoad={onLoad}
    />
  );
}
