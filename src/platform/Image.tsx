import { createElement, memo, type JSXElementConstructor, type ReactNode } from 'react';
import { StyleSheet, View, type ImageSourcePropType, type StyleProp, type ViewStyle } from 'react-native';
import type { ImageContentFit, ImageProps as PhoneImageProps, ImageStyle } from 'expo-image';

export type ImageProps = Pick<PhoneImageProps, 'priority' | 'recyclingKey'> & {
  /** A picture of the app, or an address. */
  source?: ImageSourcePropType | string | null;
  /** "cover" when nothing is said. */
  contentFit?: ImageContentFit;
  /** Fills the shape of the picture with this colour. */
  tintColor?: string | null;
  /** Milliseconds in which a picture that had to be waited for fades in. */
  transition?: number;
  style?: StyleProp<ImageStyle>;
  onLoad?: () => void;
  onError?: () => void;
};

type BackgroundProps = ImageProps & { children?: ReactNode };

/** A picture in as few elements as can be: a card has ten of them, and a feed draws ten cards a second. */
export const Image: JSXElementConstructor<BackgroundProps> = memo(function Image({
  source,
  contentFit = 'cover',
  tintColor,
  style,
  children,
  ...loading
}: BackgroundProps) {
  const address = addressOf(source);
  const box = [styles.box, style as StyleProp<ViewStyle>];
  if (tintColor)
    return <View style={[box, address && tinted(address, contentFit, tintColor)]}>{children}</View>;
  return (
    <View style={box}>
      {address && <Picture address={address} contentFit={contentFit} {...loading} />}
      {children}
    </View>
  );
});

/** A picture with something on it. */
export const ImageBackground = Image;

function addressOf(source: ImageProps['source']): string | undefined {
  // Metro turns a required picture into an object with its address, the tests into the address itself.
  if (typeof source === 'string') return source;
  return source && typeof source === 'object' && 'uri' in source ? source.uri : undefined;
}

type PictureProps = Pick<ImageProps, 'transition' | 'onLoad' | 'onError'> & {
  address: string;
  contentFit: ImageContentFit;
};

const Picture = ({ address, contentFit, transition, onLoad, onError }: PictureProps) =>
  createElement('img', {
    // The element of another picture would show that one until this one is there.
    key: address,
    src: address,
    alt: '',
    decoding: 'async',
    style: {
      ...PICTURE,
      objectFit: contentFit,
      ...(transition && { transition: `opacity ${transition}ms` }),
    },
    ref: transition ? hideUntilLoaded : undefined,
    onLoad,
    onError: ({ currentTarget }: { currentTarget: HTMLImageElement }) => {
      // Phones show nothing in its place, browsers a torn sheet.
      currentTarget.style.visibility = 'hidden';
      onError?.();
    },
  });

const PICTURE = {
  position: 'absolute',
  top: 0,
  left: 0,
  width: '100%',
  height: '100%',
  pointerEvents: 'none',
};

/** A shorter wait is hardly seen, and fading is dear while somebody scrolls. */
const LONG_WAIT = 250;

function hideUntilLoaded(picture: HTMLImageElement | null) {
  if (!picture || picture.complete) return;
  const start = performance.now();
  picture.style.opacity = '0';
  picture.addEventListener('load', () => {
    if (performance.now() - start < LONG_WAIT) picture.style.transition = '';
    picture.style.opacity = '';
  });
}

const MASK_SIZES: Partial<Record<ImageContentFit, string>> = { fill: '100% 100%', cover: 'cover' };

const tinted = (address: string, contentFit: ImageContentFit, color: string) =>
  ({
    backgroundColor: color,
    mask: `url("${address}") center / ${MASK_SIZES[contentFit] ?? 'contain'} no-repeat`,
  }) as ViewStyle;

const styles = StyleSheet.create({ box: { overflow: 'hidden' } });
