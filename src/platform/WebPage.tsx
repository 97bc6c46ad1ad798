import { createElement, useEffect, useRef } from 'react';
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { color } from '@/theme/colors';
import { isWebPage } from './isWebPage';

export type WebPageProps = {
  url: string;
  style?: StyleProp<ViewStyle>;
  /** Set when the user has left the page, so that its videos fall silent. */
  shouldPauseMedia?: boolean;
  onLoadStart?: () => void;
  /** Never called for a page that can't be reached. */
  onLoad?: () => void;
};

export function WebPage({ url, style, shouldPauseMedia, onLoadStart, onLoad }: WebPageProps) {
  const reached = useRef<Promise<boolean>>(undefined);
  const start = useRef(onLoadStart);
  useEffect(() => {
    start.current = onLoadStart;
  });
  useEffect(() => {
    start.current?.();
    // A frame also reports "load" for the browser's own error page, so ask the server separately.
    reached.current = fetch(url, { mode: 'no-cors' }).then(
      () => true,
      (_notReached) => false,
    );
  }, [url]);

  const frame = useRef<HTMLIFrameElement>(null);
  useEffect(() => {
    // Scripts can't reach into a cross-origin page, so it is reloaded.
    if (shouldPauseMedia && frame.current) frame.current.src = url;
    // eslint-disable-next-line react-hooks/exhaustive-deps -- a new URL loads through `src`
  }, [shouldPauseMedia]);

  if (!isWebPage(url)) return <View style={style} />;

  // With "allow-same-origin", scripts from our own origin could remove the sandbox.
  const sandbox = ['allow-scripts', 'allow-forms', 'allow-popups', 'allow-presentation'];
  if (new URL(url).origin !== location.origin) sandbox.push('allow-same-origin');
  return (
    <View style={style}>
      {createElement('iframe', {
        ref: frame,
        src: url,
        title: url,
        sandbox: sandbox.join(' '),
        allow: "autoplay 'none'; fullscreen; encrypted-media",
        onLoad: async () => {
          if (await reached.current) onLoad?.();
        },
        style: { width: '100%', height: '100%', border: 0, background: color.white },
      })}
    </View>
  );
}
