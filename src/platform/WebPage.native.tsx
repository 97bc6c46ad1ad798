import { useEffect, useRef } from 'react';
import { View } from 'react-native';
import { WebView } from 'react-native-webview';
import { isWebUrl } from './isWebUrl';
import type { WebPageProps } from './WebPage';

const ALL_ORIGINS = ['*'];
// Pages use "about:" URLs for iframes whose content they create themselves.
const isAllowedRequest = ({ url }: { url: string }) => isWebUrl(url) || /^about:(blank|srcdoc)/.test(url);

// Scripts can't pause media in cross-origin iframes, so this reloads all iframes. On iPhones, the script has to end
// with a simple value, such as `true`.
const PAUSE_MEDIA_SCRIPT = `
  document.querySelectorAll('video, audio').forEach((media) => media.pause());
  document.querySelectorAll('iframe[src]').forEach((frame) => { frame.src = frame.src; });
  true`;

export function WebPage({ url, style, shouldPauseMedia, onLoadStart, onLoad }: WebPageProps) {
  const webViewRef = useRef<WebView>(null);
  useEffect(() => {
    if (shouldPauseMedia) webViewRef.current?.injectJavaScript(PAUSE_MEDIA_SCRIPT);
  }, [shouldPauseMedia]);
  if (!isWebUrl(url)) return <View style={style} />;
  return (
    <WebView
      ref={webViewRef}
      source={{ uri: url }}
      // Otherwise, blocked links would open in other apps.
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
