import { createElement, useEffect, useRef } from 'react';
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { color } from '@/theme/colors';
import { isWebPage } from './isWebPage';

export type WebPageProps = {
  url: string;
  style?: StyleProp<ViewStyle>;
  /** Nobody looks at the page, and a video on it must not be heard. */
  isLeft?: boolean;
  onLoadStart?: () => void;
  /** Only for a page that arrived: one that cannot be reached never reports. */
  onLoad?: () => void;
};

export function WebPage({ url, style, isLeft, onLoadStart, onLoad }: WebPageProps) {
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
    // No script reaches into the page of another site, so it begins anew.
    if (isLeft && frame.current) frame.current.src = url;
    // eslint-disable-next-line react-hooks/exhaustive-deps -- another address is drawn as such
  }, [isLeft]);

  if (!isWebPage(url)) return <View style={style} />;

  // Scripts of our own origin could lift the sandbox if they also kept that origin.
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
