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
import { getImageUrl, getBackgroundSize } from './browser/cssImages';
import { retryImageLater } from './failedImages';

export type ImageProps = Pick<PhoneImageProps, 'priority' | 'recyclingKey'> & {
  /** A bundled image or a URL. */
  source?: ImageSourcePropType | string | null;
  contentFit?: ImageContentFit;
  /** Fills the shape of the image with this colour. */
  tintColor?: string | null;
  /** Duration in milliseconds of the fade-in for images that take a while to load. */
  transition?: number;
  style?: StyleProp<ImageStyle>;
  onLoad?: () => void;
  onError?: () => void;
};

type ImageBackgroundProps = ImageProps & { children?: ReactNode };

/** Uses as few elements as possible: a card has ten images, and a feed renders ten cards a second. */
export const Image: JSXElementConstructor<ImageBackgroundProps> = memo(function Image({
  source,
  contentFit = 'cover',
  tintColor,
  style,
  children,
  ...imageProps
}: ImageBackgroundProps) {
  const url = getImageUrl(source);
  const boxStyle = style as StyleProp<ViewStyle>;
  if (tintColor || isDrawnAsBackground(source, contentFit))
    return <View style={[boxStyle, url && getBackgroundStyle(url, contentFit, tintColor)]}>{children}</View>;
  return (
    <View style={boxStyle}>
      {url && <ImageElement url={url} contentFit={contentFit} {...imageProps} />}
      {children}
    </View>
  );
});

export const ImageBackground = Image;

type ImageElementProps = Pick<ImageProps, 'transition' | 'onLoad' | 'onError'> & {
  url: string;
  contentFit: ImageContentFit;
};

/** Recycled rows reuse the element for their next image, because creating and removing elements is expensive. */
function ImageElement({ url, contentFit, transition, onLoad, onError }: ImageElementProps) {
  const imageRef = useRef<HTMLImageElement>(null);
  useLayoutEffect(() => showWhenLoaded(imageRef.current!, transition), [url, transition]);
  return createElement('img', {
    ref: imageRef,
    src: url,
    alt: '',
    decoding: 'async',
    style: IMAGE_STYLES[contentFit],
    onLoad,
    onError: ({ currentTarget }: { currentTarget: HTMLImageElement }) => {
      // Browsers would show a broken image icon here, but phones show nothing.
      currentTarget.style.visibility = 'hidden';
      retryImageLater(currentTarget, () => {
        // Setting the same URL again starts a new request.
        if (currentTarget.isConnected) currentTarget.setAttribute('src', currentTarget.src);
      });
      onError?.();
    },
  });
}

const createImageStyle = (objectFit: ImageContentFit) =>
  ({
    position: 'absolute',
    top: 0,
    left: 0,
    width: '100%',
    height: '100%',
    pointerEvents: 'none',
    // Cheaper than clipping the image with `overflow: hidden` on the view around it.
    borderRadius: 'inherit',
    objectFit,
  }) as const;

const IMAGE_STYLES: Record<ImageContentFit, object> = {
  cover: createImageStyle('cover'),
  contain: createImageStyle('contain'),
  fill: createImageStyle('fill'),
  none: createImageStyle('none'),
  'scale-down': createImageStyle('scale-down'),
};

/** Images that load faster than this, in milliseconds, don't fade in, because fading is expensive during scrolling. */
const MIN_LOAD_TIME_FOR_FADE = 250;

/** Hides the image until it has loaded, because browsers would show the previous image, or only the top of this one. */
function showWhenLoaded(image: HTMLImageElement, transition = 0) {
  const start = performance.now();
  const show = () => {
    image.style.visibility = '';
    if (transition && performance.now() - start > MIN_LOAD_TIME_FOR_FADE)
      image.animate({ opacity: [0, 1] }, { duration: transition });
  };
  if (image.complete) return show();
  image.style.visibility = 'hidden';
  image.addEventListener('load', show, { once: true });
  return () => image.removeEventListener('load', show);
}

/** Bundled images have a known size and need no loading events, so a CSS background is enough for them. */
const isDrawnAsBackground = (source: ImageProps['source'], contentFit: ImageContentFit) =>
  !!source && typeof source === 'object' && 'width' in source && /^(contain|cover|fill)$/.test(contentFit);

function getBackgroundStyle(url: string, contentFit: ImageContentFit, tintColor?: string | null) {
  const cssUrl = `url("${url}")`;
  const size = getBackgroundSize(contentFit);
  const style = tintColor
    ? { backgroundColor: tintColor, mask: `${cssUrl} center / ${size} no-repeat` }
    : {
        backgroundImage: cssUrl,
        backgroundPosition: 'center',
        backgroundRepeat: 'no-repeat',
        backgroundSize: size,
      };
  return style as object as ViewStyle;
}
