import { StyleSheet, View } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { AppText } from '@/components/ui/text/AppText';
import { LabeledToggle } from '@/components/ui/button/LabeledToggle';
import { OnboardingBackButton } from './OnboardingBackButton';

type PickerHeaderProps = {
  title?: string;
  subTitle?: string;
  /** Whether the "Select All" switch is on. */
  isSelectAll: boolean;
  onChangeValue: () => void;
  hideSwitch?: boolean;
  backIcon?: boolean;
  handleBackPress: () => void;
  skipButton?: boolean;
  skipNavigation?: () => void;
};

/** The top of a page where users pick their preferences. */
export const PickerHeader = ({
  title = '',
  subTitle = '',
  isSelectAll,
  onChangeValue,
  hideSwitch = false,
  backIcon = false,
  handleBackPress,
  skipButton = false,
  skipNavigation,
}: PickerHeaderProps) => (
  <View style={styles.header}>
    <View style={styles.headings}>
      <AppText text={title} fontStyle="bold" style={styles.heading} heading="page" />
      <AppText text={subTitle} fontStyle="light" style={styles.subheading} />
    </View>
    {!hideSwitch && (
      <View style={styles.switch}>
        <LabeledToggle title="Select All" value={isSelectAll} onChangeValue={onChangeValue} />
      </View>
    )}
    {backIcon && <OnboardingBackButton onPress={handleBackPress} />}
    {skipButton && (
      <Touchable hitSlop={10} onPress={skipNavigation} style={styles.skip}>
        <AppText text={UI_TEXT.skip} style={styles.skipText} />
        <Image
          source={IMAGES.t572496}
          tintColor={color.activeText}
          contentFit="contain"
          style={styles.skipIcon}
        />
      </Touchable>
    )}
  </View>
);

const styles = StyleSheet.create({
  header: { paddingTop: moderateScale(70), paddingBottom: moderateScale(12) },
  headings: { alignItems: 'center', paddingHorizontal: moderateScale(20) },
  heading: { color: color.white, fontSize: moderateScale(24), textAlign: 'center' },
  subheading: {
    marginTop: moderateScale(4),
    color: color.white,
    fontSize: moderateScale(16),
    textAlign: 'center',
  },
  switch: { alignItems: 'flex-end', marginTop: moderateScale(16), paddingHorizontal: moderateScale(20) },
  skip: {
    position: 'absolute',
    top: moderateScale(40),
    right: moderateScale(20),
    flexDirection: 'row',
    alignItems: 'center',
  },
  skipText: { color: color.activeText, fontSize: moderateScale(15) },
  skipIcon: { width: moderateScale(10), height: moderateScale(10), marginLeft: moderateScale(6) },
});
