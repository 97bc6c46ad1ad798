import { useEffect, useRef } from 'react';
import { View } from 'react-native';
import { WebView } from 'react-native-webview';
import { isWebPage } from './isWebPage';
import type { WebPageProps } from './WebPage';

const ALL_ORIGINS = ['*'];
// Pages use "about:blank" for frames that they fill themselves.
const isAllowedRequest = ({ url }: { url: string }) => isWebPage(url) || /^about:(blank|srcdoc)/.test(url);

// Scripts can't reach into cross-origin frames, so these are reloaded.
const PAUSE_MEDIA_SCRIPT = `
  document.querySelectorAll('video, audio').forEach((media) => media.pause());
  document.querySelectorAll('iframe[src]').forEach((frame) => { frame.src = frame.src; });
  true`;

export function WebPage({ url, style, shouldPauseMedia, onLoadStart, onLoad }: WebPageProps) {
  const page = useRef<WebView>(null);
  useEffect(() => {
    if (shouldPauseMedia) page.current?.injectJavaScript(PAUSE_MEDIA_SCRIPT);
  }, [shouldPauseMedia]);
  if (!isWebPage(url)) return <View style={style} />;
  return (
    <WebView
      ref={page}
      source={{ uri: url }}
      // By default, the view hands links that it doesn't load to other apps.
      originWhitelist={ALL_ORIGINS}
      onShouldStartLoadWithRequest={isAllowedRequest}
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
