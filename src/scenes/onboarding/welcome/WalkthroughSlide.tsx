import { StyleSheet, View, type ImageSourcePropType } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Text } from '@/components/ui/text/Text';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { layout } from '@/theme/layout';
import { moderateScale, Scale } from '@/theme/scale';

type WalkthroughSlideProps = { image: ImageSourcePropType; title?: string; bodyText: string };

/** Because of the parentheses, `split` keeps the matches, at odd indexes. */
const HIGHLIGHTED_TEXT = /(\+|200K\+|50\+|OTTs)/;

export function WalkthroughSlide({ image, title, bodyText }: WalkthroughSlideProps) {
  const { top, bottom } = useSafeAreaInsets();
  // Shrink the image, not the text, to make room for the phone's status and navigation bars.
  const height = IMAGE_HEIGHT - top - bottom;
  return (
    <View style={styles.slide}>
      <Image source={image} contentFit="contain" style={[styles.image, { height }]} />
      {!!title && <Text text={title} fontStyle="bold" style={styles.heading} />}
      <Image source={IMAGES.app_intro_line} contentFit="contain" style={styles.line} />
      <Text style={styles.text}>
        {bodyText
          .split(HIGHLIGHTED_TEXT)
          .map((part, index) =>
            index % 2 ? (
              <Text key={index} text={part} fontStyle="extraBold" style={styles.highlight} />
            ) : (
              part
            ),
          )}
      </Text>
    </View>
  );
}

const isSmallScreen = Scale.lowerDevice();
const IMAGE_HEIGHT = (isSmallScreen ? 0.48 : 0.56) * layout.SCREEN_HEIGHT;

const styles = StyleSheet.create({
  slide: { flex: 1, alignItems: 'center', paddingHorizontal: moderateScale(28) },
  image: { width: '100%' },
  heading: { color: color.white, fontSize: moderateScale(isSmallScreen ? 22 : 24), textAlign: 'center' },
  line: { width: moderateScale(120), height: moderateScale(3), marginVertical: moderateScale(10) },
  text: {
    color: color.softText,
    fontSize: moderateScale(isSmallScreen ? 18 : 20),
    lineHeight: moderateScale(isSmallScreen ? 24 : 27),
    textAlign: 'center',
  },
  highlight: { color: color.white, fontWeight: '800' },
});
