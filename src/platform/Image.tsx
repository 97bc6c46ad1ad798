import {
  createElement,
  memo,
  useLayoutEffect,
  useRef,
  type JSXElementConstructor,
  type ReactNode,
} from 'react';
import { View, type ImageSourcePropType, type StyleProp, type ViewStyle } from 'react-native';
import type { ImageContentFit, ImageProps as PhoneImageProps, ImageStyle } from 'expo-image';
import { getImageUrl, getBackgroundSize } from './browser/stylePictures';
import { retryImageLater } from './failedImages';

export type ImageProps = Pick<PhoneImageProps, 'priority' | 'recyclingKey'> & {
  /** A bundled picture or a URL. */
  source?: ImageSourcePropType | string | null;
  /** Defaults to "cover". */
  contentFit?: ImageContentFit;
  /** Fills the shape of the picture with this colour. */
  tintColor?: string | null;
  /** Duration in milliseconds of the fade-in for pictures that take a while to load. */
  transition?: number;
  style?: StyleProp<ImageStyle>;
  onLoad?: () => void;
  onError?: () => void;
};

type BackgroundProps = ImageProps & { children?: ReactNode };

/** Uses as few elements as possible: a card has ten pictures, and a feed renders ten cards a second. */
export const Image: JSXElementConstructor<BackgroundProps> = memo(function Image({
  source,
  contentFit = 'cover',
  tintColor,
  style,
  children,
  ...loading
}: BackgroundProps) {
  const address = getImageUrl(source);
  const box = style as StyleProp<ViewStyle>;
  if (tintColor || isDrawnAsBackground(source, contentFit))
    return (
      <View style={[box, address && getBackgroundStyle(address, contentFit, tintColor)]}>{children}</View>
    );
  return (
    <View style={box}>
      {address && <Picture address={address} contentFit={contentFit} {...loading} />}
      {children}
    </View>
  );
});

export const ImageBackground = Image;

type PictureProps = Pick<ImageProps, 'transition' | 'onLoad' | 'onError'> & {
  address: string;
  contentFit: ImageContentFit;
};

/** Recycled rows reuse the element for their next picture, as creating and removing one is expensive. */
function Picture({ address, contentFit, transition, onLoad, onError }: PictureProps) {
  const element = useRef<HTMLImageElement>(null);
  useLayoutEffect(() => showWhenLoaded(element.current!, transition), [address, transition]);
  return createElement('img', {
    ref: element,
    src: address,
    alt: '',
    decoding: 'async',
    style: IMAGE_STYLES[contentFit],
    onLoad,
    onError: ({ currentTarget }: { currentTarget: HTMLImageElement }) => {
      // Browsers would show a broken image icon. Phones show nothing.
      currentTarget.style.visibility = 'hidden';
      retryImageLater(currentTarget, () => {
        // Setting the same URL again starts a new request.
        if (currentTarget.isConnected) currentTarget.setAttribute('src', currentTarget.src);
      });
      onError?.();
    },
  });
}

const picture = (objectFit: ImageContentFit) =>
  ({
    position: 'absolute',
    top: 0,
    left: 0,
    width: '100%',
    height: '100%',
    pointerEvents: 'none',
    // Cheaper than clipping the picture with `overflow: hidden` on the box.
    borderRadius: 'inherit',
    objectFit,
  }) as const;

const IMAGE_STYLES: Record<ImageContentFit, object> = {
  cover: picture('cover'),
  contain: picture('contain'),
  fill: picture('fill'),
  none: picture('none'),
  'scale-down': picture('scale-down'),
};

/** Shorter waits are barely noticeable, and fading is expensive during scrolling. */
const MIN_WAIT_FOR_FADE = 250;

/** Until it has loaded, the browser would show the element's previous picture, or just the top of this one. */
function showWhenLoaded(picture: HTMLImageElement, transition = 0) {
  const start = performance.now();
  const show = () => {
    picture.style.visibility = '';
    if (transition && performance.now() - start > MIN_WAIT_FOR_FADE)
      picture.animate({ opacity: [0, 1] }, { duration: transition });
  };
  if (picture.complete) return show();
  picture.style.visibility = 'hidden';
  picture.addEventListener('load', show, { once: true });
  return () => picture.removeEventListener('load', show);
}

/** Bundled pictures have a known size. There is nothing to wait for, so a background style will do. */
const isDrawnAsBackground = (source: ImageProps['source'], contentFit: ImageContentFit) =>
  !!source && typeof source === 'object' && 'width' in source && /^(contain|cover|fill)$/.test(contentFit);

function getBackgroundStyle(address: string, contentFit: ImageContentFit, tintColor?: string | null) {
  const picture = `url("${address}")`;
  const size = getBackgroundSize(contentFit);
  const style = tintColor
    ? { backgroundColor: tintColor, mask: `${picture} center / ${size} no-repeat` }
    : {
        backgroundImage: picture,
        backgroundPosition: 'center',
        backgroundRepeat: 'no-repeat',
        backgroundSize: size,
      };
  return style as object as ViewStyle;
}
