import { createElement, useEffect, useRef } from 'react';
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { color } from '@/theme/colors';
import { isWebUrl } from './isWebUrl';

export type WebPageProps = {
  url: string;
  style?: StyleProp<ViewStyle>;
  /** Set this while the user is on another page of the app, or outside the app. */
  shouldPauseMedia?: boolean;
  onLoadStart?: () => void;
  /** Not called if the page can't be reached. */
  onLoad?: () => void;
};

export function WebPage({ url, style, shouldPauseMedia, onLoadStart, onLoad }: WebPageProps) {
  const reachabilityCheck = useRef<Promise<boolean>>(undefined);
  const onLoadStartRef = useRef(onLoadStart);
  useEffect(() => {
    onLoadStartRef.current = onLoadStart;
  });
  useEffect(() => {
    onLoadStartRef.current?.();
    // An iframe also fires "load" for the browser's own error page, so check separately whether the server responds.
    reachabilityCheck.current = fetch(url, { mode: 'no-cors' }).then(
      () => true,
      (_notReached) => false,
    );
  }, [url]);

  const iframeRef = useRef<HTMLIFrameElement>(null);
  useEffect(() => {
    // Scripts can't pause media in a cross-origin page, so reload it.
    if (shouldPauseMedia && iframeRef.current) iframeRef.current.src = url;
    // eslint-disable-next-line react-hooks/exhaustive-deps -- a new URL loads through `src`
  }, [shouldPauseMedia]);

  if (!isWebUrl(url)) return <View style={style} />;

  // With "allow-same-origin", scripts from our own origin could remove the sandbox.
  const sandbox = ['allow-scripts', 'allow-forms', 'allow-popups', 'allow-presentation'];
  if (new URL(url).origin !== location.origin) sandbox.push('allow-same-origin');
  return (
    <View style={style}>
      {createElement('iframe', {
        ref: iframeRef,
        src: url,
        title: url,
        sandbox: sandbox.join(' '),
        allow: "autoplay 'none'; fullscreen; encrypted-media",
        onLoad: async () => {
          if (await reachabilityCheck.current) onLoad?.();
        },
        style: { width: '100%', height: '100%', border: 0, background: color.white },
      })}
    </View>
  );
}
