import type { ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { BlurView } from 'expo-blur';
import { Touchable } from '@/components/ui/button/Touchable';
import { Image } from '@/platform/Image';
import { platformName } from '@/platform/platformName';
import { color, withOpacity } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { Typography } from '@/theme/typography';
import { UI_TEXT } from '@/theme/uiText';
import { ActionIconButton } from '@/components/ui/button/ActionIconButton';
import { Text } from '@/components/ui/text/Text';
import { useBackKey } from '../useBackKey';
import { useGoBack } from '../useGoBack';
import { useTopInset } from '../ScreenFrame';

/** Pages with a floating header leave this much room for it. */
export const HEADER_HEIGHT = moderateScale(platformName() === 'ios' ? 60 : 80);

export type ScreenHeaderProps = {
  title?: string;
  textTransform?: 'capitalize' | 'none';
  /** Shows a "Skip" link after the heading, instead of `children`. */
  onSkip?: () => void;
  /** Floats over the top of the content. */
  translucent?: boolean;
  /** If above 0, a background hides what is under the header. In browsers, the Android version also blurs it. */
  blurAmount?: number;
  style?: StyleProp<ViewStyle>;
  /** The page's own buttons, on the right. */
  children?: ReactNode;
};

export function ScreenHeader({
  title,
  textTransform = 'capitalize',
  onSkip,
  translucent = false,
  blurAmount,
  style,
  children,
}: ScreenHeaderProps) {
  const goBack = useGoBack();
  useBackKey(goBack);
  const topInset = useTopInset();

  return (
    <View style={[headerStyles.header, translucent && headerStyles.floating, style]}>
      {!!blurAmount && (
        <View style={[styles.background, { top: -topInset }]}>
          {platformName() === 'android' && (
            <BlurView tint="dark" intensity={blurAmount} style={StyleSheet.absoluteFill} />
          )}
        </View>
      )}
      <View style={styles.left}>
        <ActionIconButton
          buttonName="backButton"
          source={IMAGES.backward_arrow}
          onPress={goBack}
          style={styles.back}
          imageStyle={styles.backIcon}
        />
        {!!title && (
          <>
            <View style={[styles.headingBox, title.length >= 30 && styles.longHeading]}>
              <Text
                text={title}
                numberOfLines={2}
                style={[styles.heading, { textTransform }]}
                heading="page"
              />
            </View>
            {onSkip && <SkipLink onPress={onSkip} />}
          </>
        )}
      </View>
      {!onSkip && children}
    </View>
  );
}

const SkipLink = ({ onPress }: { onPress: () => void }) => (
  <Touchable hitSlop={10} onPress={onPress} style={styles.skip}>
    <Text text={`${UI_TEXT.skip} `} style={styles.skipText} />
    <Image source={IMAGES.for} tintColor={color.activeText} contentFit="contain" style={styles.skipIcon} />
  </Touchable>
);

export const headerStyles = StyleSheet.create({
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    height: HEADER_HEIGHT,
    // On Android, the app also draws under the status bar.
    paddingTop: moderateScale(platformName() === 'ios' ? 0 : 20),
    paddingHorizontal: PAGE_MARGIN,
    backgroundColor: 'transparent',
  },
  floating: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    zIndex: 10,
  },
});

const styles = StyleSheet.create({
  /** Extends behind the status bar. Phones don't blur here, so the colour alone must hide the content. */
  background: { ...StyleSheet.absoluteFill, backgroundColor: withOpacity(color.header, 0.96) },
  left: { flex: 1, flexDirection: 'row', alignItems: 'center' },
  back: { width: moderateScale(25), height: moderateScale(30) },
  backIcon: { width: moderateScale(16), height: moderateScale(16) },
  headingBox: { flex: 1 },
  longHeading: { marginRight: moderateScale(35) },
  heading: { color: color.white, fontSize: moderateScale(16), ...Typography.FONT_BOLD },
  skip: { flexDirection: 'row', alignItems: 'center' },
  skipText: { color: color.activeText, ...Typography.FONT_BOLD },
  skipIcon: { width: 10, height: 10 },
});
