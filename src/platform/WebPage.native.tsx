import { View } from 'react-native';
import { WebView } from 'react-native-webview';
import { isWebPage } from './isWebPage';
import type { WebPageProps } from './WebPage';

export function WebPage({ url, style, onLoadStart, onLoad }: WebPageProps) {
  if (!isWebPage(url)) return <View style={style} />;
  return (
    <WebView
      source={{ uri: url }}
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
