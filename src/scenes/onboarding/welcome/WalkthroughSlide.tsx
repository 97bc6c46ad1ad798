import { StyleSheet, View, type ImageSourcePropType } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Text } from '@/components/ui/text/Text';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { layout } from '@/theme/layout';
import { moderateScale, Scale } from '@/theme/scale';

type WalkthroughSlideProps = { image: ImageSourcePropType; title?: string; bodyText: string };

/** These parts stand out from the text around them. */
const HIGHLIGHTED_TEXT = /(\+|200K\+|50\+|OTTs)/;

export function WalkthroughSlide({ image, title, bodyText }: WalkthroughSlideProps) {
  const { top, bottom } = useSafeAreaInsets();
  // The phone's bars take their space from the picture, not from the text.
  const height = PICTURE_HEIGHT - top - bottom;
  return (
    <View style={styles.slide}>
      <Image source={image} contentFit="contain" style={[styles.picture, { height }]} />
      {!!title && <Text text={title} fontStyle="bold" style={styles.title} />}
      <Image source={IMAGES.app_intro_line} contentFit="contain" style={styles.line} />
      <Text style={styles.text}>
        {bodyText
          .split(HIGHLIGHTED_TEXT)
          .map((part, place) =>
            place % 2 ? <Text key={place} text={part} fontStyle="extraBold" style={styles.boast} /> : part,
          )}
      </Text>
    </View>
  );
}

const isSmallScreen = Scale.lowerDevice();
const PICTURE_HEIGHT = (isSmallScreen ? 0.48 : 0.56) * layout.SCREEN_HEIGHT;

const styles = StyleSheet.create({
  slide: { flex: 1, alignItems: 'center', paddingHorizontal: moderateScale(28) },
  picture: { width: '100%' },
  title: { color: color.white, fontSize: moderateScale(isSmallScreen ? 22 : 24), textAlign: 'center' },
  line: { width: moderateScale(120), height: moderateScale(3), marginVertical: moderateScale(10) },
  text: {
    color: color.softText,
    fontSize: moderateScale(isSmallScreen ? 18 : 20),
    lineHeight: moderateScale(isSmallScreen ? 24 : 27),
    textAlign: 'center',
  },
  boast: { color: color.white, fontWeight: '800' },
});
