import { memo } from 'react';
import { StyleSheet, View, type ImageSourcePropType, type StyleProp, type ViewStyle } from 'react-native';
import type { ImageContentFit, ImageStyle } from 'expo-image';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { AppText } from '../text/AppText';
import { Touchable } from './Touchable';

type Variant = {
  /** Width and height of the image. */
  size?: [number, number];
  /** Keeps `size`, even if the caller passes an `imageStyle`. */
  ignoresImageStyle?: boolean;
  tint?: (isOn: boolean) => string;
  fit?: ImageContentFit;
  label?: { text: (isOn: boolean) => string; color: (isOn: boolean) => string };
  /** The label for screen readers, if the button has no text or the text doesn't say whether it is on. */
  screenReaderLabel?: (isOn: boolean) => string;
};

const greenWhenOn = (isOn: boolean) => (isOn ? color.accent : color.mutedText);
const redWhenOn = (isOn: boolean) => (isOn ? color.disliked : color.mutedText);
const darkGreenWhenOn = (isOn: boolean) => (isOn ? color.accentOnWhite : color.mutedTextOnWhite);
const always = (value: string) => () => value;

const getLikeText = (isOn: boolean) => (isOn ? UI_TEXT.liked : UI_TEXT.like);
const getDislikeText = (isOn: boolean) => (isOn ? UI_TEXT.disliked : UI_TEXT.dislike);
const getWatchlistLabel = (isOn: boolean) => (isOn ? 'Remove from watchlist' : 'Add to watchlist');

const getCaptionedWatchlistLabel = (isOn: boolean) =>
  isOn ? `${UI_TEXT.watchlist}, added` : UI_TEXT.watchlist;

const VARIANTS = {
  /** Only the image, in its original colours. */
  plain: {},
  watchListButton: {
    tint: greenWhenOn,
    label: { text: always(UI_TEXT.watchlist), color: greenWhenOn },
    screenReaderLabel: getCaptionedWatchlistLabel,
  },
  onlyWatchListButton: { tint: greenWhenOn, screenReaderLabel: getWatchlistLabel },
  LikeButton: { tint: greenWhenOn, label: { text: getLikeText, color: greenWhenOn } },
  likeOnWhite: {
    tint: darkGreenWhenOn,
    label: { text: getLikeText, color: darkGreenWhenOn },
  },
  watchlistOnWhite: {
    tint: darkGreenWhenOn,
    label: { text: always(UI_TEXT.watchlist), color: darkGreenWhenOn },
    screenReaderLabel: getCaptionedWatchlistLabel,
  },
  DisLikeButton: { tint: redWhenOn, label: { text: getDislikeText, color: redWhenOn } },
  ShareButton: {
    tint: always(color.white),
    label: { text: always(UI_TEXT.share), color: always(color.mutedText) },
  },
  foru: { ignoresImageStyle: true, tint: greenWhenOn, screenReaderLabel: getWatchlistLabel },
  /** For white sheets. */
  infoWatchlist: {
    ignoresImageStyle: true,
    tint: (isOn) => (isOn ? color.accent : color.activeOnWhite),
    screenReaderLabel: getWatchlistLabel,
  },
  MyProfilelike: { ignoresImageStyle: true, tint: greenWhenOn, screenReaderLabel: getLikeText },
  /** The dislike button, despite its name. */
  foruLike: { ignoresImageStyle: true, tint: always(color.mutedText), screenReaderLabel: getDislikeText },
  backButton: { screenReaderLabel: always('Back') },
  closeButton: { screenReaderLabel: always('Close') },
  search: {
    size: [13, 18],
    tint: always('black'),
    fit: 'cover',
    screenReaderLabel: always('Search by voice'),
  },
  Sorting: {
    size: [13, 18],
    tint: always(color.accent),
    fit: 'scale-down',
    screenReaderLabel: always('Sort'),
  },
} satisfies Record<string, Variant>;

const DEFAULT_VARIANT: Variant = { tint: greenWhenOn };

type ActionIconButtonProps = {
  onPress?: () => void;
  source: ImageSourcePropType;
  style?: StyleProp<ViewStyle>;
  imageStyle?: StyleProp<ImageStyle>;
  /** Selects the colours, size and label. The caller provides the image. */
  buttonName: keyof typeof VARIANTS | (string & {});
  /** Whether the title is on the watchlist, liked or disliked, depending on the button. */
  isOn?: boolean;
  /** Replaces the default label for screen readers. */
  accessibilityLabel?: string;
};

export const ActionIconButton = memo(function ActionIconButton({
  onPress,
  source,
  style,
  imageStyle,
  buttonName,
  isOn = false,
  accessibilityLabel,
}: ActionIconButtonProps) {
  const variant = (VARIANTS as Record<string, Variant | undefined>)[buttonName] ?? DEFAULT_VARIANT;
  const { size = [13, 14], ignoresImageStyle, tint, fit = 'contain', label, screenReaderLabel } = variant;
  const [width, height] = size;

  return (
    <Touchable
      accessibilityLabel={accessibilityLabel ?? screenReaderLabel?.(isOn) ?? label?.text(isOn)}
      hitSlop={14}
      onPress={onPress}
      style={[styles.button, style]}
    >
      <Image
        source={source}
        contentFit={fit}
        tintColor={tint?.(isOn)}
        style={[
          // The back arrow stays at the left edge of its button, which is wider.
          buttonName !== 'backButton' && styles.centred,
          { width: moderateScale(width), height: moderateScale(height) },
          !ignoresImageStyle && imageStyle,
        ]}
      />
      {label && <View style={styles.gap} />}
      {label && <AppText text={label.text(isOn)} style={[styles.label, { color: label.color(isOn) }]} />}
    </Touchable>
  );
});

const styles = StyleSheet.create({
  button: { justifyContent: 'center' },
  centred: { alignSelf: 'center' },
  gap: { margin: moderateScale(3) },
  label: { fontSize: moderateScale(11), textAlign: 'center' },
});
