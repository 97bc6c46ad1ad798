import { memo, useMemo } from 'react';
import { Animated, StyleSheet, View, type ImageSourcePropType } from 'react-native';
import { OnboardProviderText } from '@/components/service/OnboardProviderText';
import { ProviderText } from '@/components/service/ProviderText';
import { getSizedImageUrl } from '@/components/ui/image/PosterImage';
import { GradientView } from '@/components/ui/image/GradientView';
import { PlaceholderImage } from '@/components/ui/image/PlaceholderImage';
import { Text } from '@/components/ui/text/Text';
import type { TitleRecord } from '@/constants/records';
import { Image } from '@/platform/Image';
import { color, withOpacity } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { NO_IMAGE } from '@/utils/imageUrls';
import { getAllGenresNames, getPosterURL, formatContentType } from '@/utils/title/titleFacts';
import { getProviders } from '@/utils/title/watchOptions';
import type { SwipeDirection } from './swipeDirection';

/** Names with at least this many characters usually need a second line, and get more space above. */
const LONG_NAME_LENGTH = 16;

type SwipeCardFaceProps = { title: TitleRecord; offset: Animated.ValueXY };

export const SwipeCardFace = memo(function SwipeCardFace({ title, offset }: SwipeCardFaceProps) {
  const { name = '' } = title;
  const serviceNames = getProviders(title).map(({ provider }) => provider?.name ?? '');
  const genreNames = getAllGenresNames(title).map((genre) => genre ?? '');
  return (
    <View style={styles.card}>
      <PlaceholderImage
        source={{ uri: getSizedImageUrl(getPosterURL(title), 267, 380) || NO_IMAGE }}
        placeholderFit="contain"
        contentFit="contain"
        priority="high"
        style={StyleSheet.absoluteFill}
      />
      <GradientView style={styles.details}>
        <Text
          text={name}
          fontStyle="extraBold"
          numberOfLines={2}
          heading="page"
          style={[styles.name, name.length >= LONG_NAME_LENGTH && styles.longName]}
        />
        <Image source={IMAGES.rectangleSplitter} contentFit="contain" style={styles.line} />
        {genreNames.length > 0 && (
          <ProviderText
            label={` ${formatContentType(title)} `}
            providers={genreNames}
            providerTextStyle={styles.detail}
          />
        )}
        {serviceNames.length > 0 && (
          <OnboardProviderText label="on " providers={serviceNames} providerTextStyle={styles.detail} />
        )}
      </GradientView>
      <RatingIcon offset={offset} direction="right" icon={IMAGES.likeIconFeather} />
      <RatingIcon offset={offset} direction="left" icon={IMAGES.dislikeIconFeather} />
      <RatingIcon offset={offset} direction="up" icon={IMAGES.skip} />
    </View>
  );
});

type RatingIconProps = { offset: Animated.ValueXY; direction: SwipeDirection; icon: ImageSourcePropType };

/** Fades in while the card is dragged mainly in the direction for this rating. */
function RatingIcon({ offset: { x, y }, direction, icon }: RatingIconProps) {
  const animatedStyle = useMemo(() => {
    const [axisOffset, crossAxisOffset] = direction === 'up' ? [y, x] : [x, y];
    const sign = direction === 'right' ? 1 : -1;
    const maxDistance = 1000;
    const crossAxisDistance = crossAxisOffset.interpolate({
      inputRange: [-maxDistance, 0, maxDistance],
      outputRange: [maxDistance, 0, maxDistance],
    });
    const lead = Animated.subtract(Animated.multiply(axisOffset, sign), crossAxisDistance);
    const interpolateFrom = (start: number) =>
      lead.interpolate({ inputRange: [25, 110], outputRange: [start, 1], extrapolate: 'clamp' });
    return { opacity: interpolateFrom(0), transform: [{ scale: interpolateFrom(0.6) }] };
  }, [x, y, direction]);
  return (
    <Animated.View style={[styles.ratingIcon, animatedStyle]}>
      <Image source={icon} contentFit="contain" style={styles.icon} />
    </Animated.View>
  );
}

const RATING_ICON_SIZE = moderateScale(76);

const styles = StyleSheet.create({
  card: {
    flex: 1,
    overflow: 'hidden',
    borderRadius: moderateScale(18),
    backgroundColor: color.imageBackground,
  },
  details: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: '50%',
    alignItems: 'center',
    justifyContent: 'flex-end',
    paddingHorizontal: moderateScale(14),
    paddingBottom: moderateScale(16),
  },
  name: { color: color.white, fontSize: moderateScale(20), textAlign: 'center' },
  longName: { marginTop: moderateScale(22) },
  line: { width: '80%', height: moderateScale(3), marginVertical: moderateScale(8) },
  detail: { color: color.softText, fontSize: moderateScale(13), opacity: 1 },
  ratingIcon: {
    position: 'absolute',
    top: '25%',
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
    width: RATING_ICON_SIZE,
    height: RATING_ICON_SIZE,
    borderRadius: RATING_ICON_SIZE / 2,
    backgroundColor: withOpacity(color.background, 0.85),
  },
  icon: { width: '46%', height: '46%' },
});
