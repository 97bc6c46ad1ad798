import { memo } from 'react';
import {
  StyleSheet,
  Text,
  TouchableOpacity,
  View,
  type ImageSourcePropType,
  type StyleProp,
  type ViewStyle,
} from 'react-native';
import type { ImageContentFit, ImageStyle } from 'expo-image';
import { Image } from '@/platform/Image';
import { moderateScale } from '@/theme/scale';
import { Typography } from '@/theme/typography';
import { UI_TEXT } from '@/theme/uiText';

const GREEN = '#29F87E';
const GREY = '#9A8DB4';
const RED = '#FF0000';

type TitleState = { onWatchlist: boolean; liked: boolean; disliked: boolean };

type Look = {
  /** Width and height of the image. */
  size?: [number, number];
  hasOwnSize?: boolean;
  tint?: (state: TitleState) => string;
  fit?: ImageContentFit;
  label?: { text: (state: TitleState) => string; color: (state: TitleState) => string; gap?: boolean };
  /** Names a button that shows only a picture. */
  says?: (state: TitleState) => string;
};

const watchlistTint = ({ onWatchlist }: TitleState) => (onWatchlist ? GREEN : GREY);
const likeTint = ({ liked }: TitleState) => (liked ? GREEN : GREY);
const dislikeTint = ({ disliked }: TitleState) => (disliked ? RED : GREY);
const always = (value: string) => () => value;

const likeText = ({ liked }: TitleState) => (liked ? UI_TEXT.liked : UI_TEXT.like);
const dislikeText = ({ disliked }: TitleState) => (disliked ? UI_TEXT.disliked : UI_TEXT.dislike);
const saysWatchlist = ({ onWatchlist }: TitleState) =>
  onWatchlist ? 'Remove from watchlist' : 'Add to watchlist';

const LOOKS = {
  watchListButton: {
    tint: watchlistTint,
    label: { text: always(UI_TEXT.watchlist), color: watchlistTint },
  },
  onlyWatchListButton: { tint: watchlistTint, says: saysWatchlist },
  LikeButton: { tint: likeTint, label: { text: likeText, color: likeTint, gap: true } },
  IntermediateLikeButton: {
    tint: likeTint,
    label: { text: likeText, color: ({ liked }) => (liked ? GREEN : '#B09DD3'), gap: true },
  },
  DisLikeButton: { tint: dislikeTint, label: { text: dislikeText, color: dislikeTint, gap: true } },
  ShareButton: {
    tint: always('#FFFFFF'),
    label: { text: always(UI_TEXT.share), color: always(GREY), gap: true },
  },
  foru: { hasOwnSize: true, tint: watchlistTint, says: saysWatchlist },
  infoWatchlist: { hasOwnSize: true, says: saysWatchlist },
  MyProfilelike: { hasOwnSize: true, tint: likeTint, says: likeText },
  MyProfileDislike: { hasOwnSize: true, tint: always(GREY), fit: 'cover', says: dislikeText },
  foruLike: { hasOwnSize: true, tint: always(GREY), says: dislikeText },
  backButton: { says: always('Back') },
  closeButton: { says: always('Close') },
  search: { size: [13, 18], tint: always('black'), fit: 'cover', says: always('Search by voice') },
  Sorting: { size: [13, 18], tint: always(GREEN), fit: 'scale-down', says: always('Sort') },
  searchPage: { size: [16, 16], tint: always('#6A5E81'), says: always('Search') },
} satisfies Record<string, Look>;

const PLAIN_IMAGE: Look = {};
const OTHER_NAME: Look = { tint: watchlistTint };

export type ActionIconButtonProps = {
  onPress?: () => void;
  source?: ImageSourcePropType;
  style?: StyleProp<ViewStyle>;
  imageStyle?: StyleProp<ImageStyle>;
  /** Chooses the look; the image comes from the caller. */
  buttonName?: keyof typeof LOOKS | (string & {});
  watchlistTrueOrFalse?: boolean;
  likedTrueOrFalse?: boolean;
  disLikedTrueOrFalse?: boolean;
  /** The image alone, in its own colours, whatever the name. */
  showHideTwoButtons?: boolean;
  /** Replaces the name that screen readers say. */
  accessibilityLabel?: string;
};

export const ActionIconButton = memo(function ActionIconButton({
  onPress,
  source,
  style,
  imageStyle,
  buttonName = '',
  watchlistTrueOrFalse = false,
  likedTrueOrFalse = false,
  disLikedTrueOrFalse = false,
  showHideTwoButtons = false,
  accessibilityLabel,
}: ActionIconButtonProps) {
  const state = {
    onWatchlist: watchlistTrueOrFalse,
    liked: likedTrueOrFalse,
    disliked: disLikedTrueOrFalse,
  };
  const named = (LOOKS as Record<string, Look | undefined>)[buttonName] ?? OTHER_NAME;
  const {
    size = [13, 14],
    hasOwnSize,
    tint,
    fit = 'contain',
    label,
  } = showHideTwoButtons ? PLAIN_IMAGE : named;
  // The dislike mark of the profile is a little wider on titles of the watchlist.
  const [width, height] = buttonName === 'MyProfileDislike' ? [state.onWatchlist ? 14 : 12, 12] : size;

  return (
    <TouchableOpacity
      accessibilityRole="button"
      accessibilityLabel={accessibilityLabel ?? (label ?? named.label)?.text(state) ?? named.says?.(state)}
      hitSlop={10}
      onPress={onPress}
      style={[styles.button, style]}
    >
      <Image
        source={source}
        contentFit={fit}
        tintColor={tint?.(state)}
        style={[
          buttonName !== 'backButton' && styles.centred,
          { width: moderateScale(width), height: moderateScale(height) },
          !hasOwnSize && imageStyle,
        ]}
      />
      {label?.gap && <View style={styles.gap} />}
      {label && <Text style={[styles.label, { color: label.color(state) }]}>{label.text(state)}</Text>}
    </TouchableOpacity>
  );
});

const styles = StyleSheet.create({
  button: { justifyContent: 'center' },
  centred: { alignSelf: 'center' },
  gap: { margin: moderateScale(3) },
  label: { ...Typography.FONT_REGULAR, fontSize: moderateScale(11), textAlign: 'center' },
});
