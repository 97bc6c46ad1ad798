import { StyleSheet, View } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { PlaceholderImage } from '@/components/ui/image/PlaceholderImage';
import { PosterRating } from '@/components/ui/PosterRating';
import { Image } from '@/platform/Image';
import { color, withOpacity } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { NO_IMAGE } from '@/utils/imageUrls';

export type PlanBadge = 'in your plan' | 'needs a plan';

type WideTitleCardProps = {
  name?: string;
  caption?: string;
  imageUrl?: string;
  rating?: number | null;
  planBadge?: PlanBadge;
  width?: number;
  borderRadius?: number;
  onPress: () => void;
};

export const WIDE_CARD_WIDTH = moderateScale(168);

export function WideTitleCard({
  name,
  caption,
  imageUrl,
  rating,
  planBadge,
  width = WIDE_CARD_WIDTH,
  borderRadius = 6,
  onPress,
}: WideTitleCardProps) {
  return (
    <Touchable
      accessibilityLabel={[name?.trim(), caption, rating, planBadge].filter(Boolean).join(', ')}
      onPress={onPress}
      style={{ width }}
    >
      <View style={[styles.poster, { borderRadius, height: (width * 9) / 16 }]}>
        <PlaceholderImage
          source={{ uri: imageUrl || NO_IMAGE }}
          placeholderFit="contain"
          style={StyleSheet.absoluteFill}
        />
        {!!rating && (
          <View style={styles.rating}>
            <PosterRating rating={rating} />
          </View>
        )}
        {planBadge && (
          <View style={styles.badge}>
            <Image source={BADGE_ICONS[planBadge]} contentFit="contain" style={styles.badgeIcon} />
          </View>
        )}
      </View>
      <AppText text={name?.trim()} fontStyle="medium" numberOfLines={2} style={styles.name} />
      <AppText text={caption} numberOfLines={1} style={styles.caption} />
    </Touchable>
  );
}

const BADGE_ICONS = {
  'in your plan': IMAGES.play_green,
  'needs a plan': IMAGES.subscriptionBottonIconSelected,
};

const styles = StyleSheet.create({
  poster: { overflow: 'hidden', backgroundColor: color.subtleBackground },
  rating: { position: 'absolute', top: 6, left: 6 },
  badge: {
    position: 'absolute',
    left: moderateScale(6),
    bottom: moderateScale(6),
    alignItems: 'center',
    justifyContent: 'center',
    width: moderateScale(20),
    height: moderateScale(20),
    borderRadius: moderateScale(4),
    backgroundColor: withOpacity(color.black, 0.5),
  },
  badgeIcon: { width: moderateScale(12), height: moderateScale(10) },
  name: { marginTop: moderateScale(6), color: color.white, fontSize: moderateScale(13) },
  caption: {
    marginTop: moderateScale(1),
    color: color.mutedText,
    fontSize: moderateScale(11),
    textTransform: 'capitalize',
  },
});
