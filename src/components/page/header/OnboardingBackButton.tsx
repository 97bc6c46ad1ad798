import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import { ActionIconButton } from '@/components/ui/button/ActionIconButton';
import { platformName } from '@/platform/platformName';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';

type OnboardingBackButtonProps = { onPress?: () => void; style?: StyleProp<ViewStyle> };

/** The back arrow in the top left corner of the pages that ask for a person's taste. */
export const OnboardingBackButton = ({ onPress, style }: OnboardingBackButtonProps) => (
  <ActionIconButton
    buttonName="backButton"
    source={IMAGES.backward_arrow}
    onPress={onPress}
    style={[styles.button, style]}
    imageStyle={styles.arrow}
  />
);

const styles = StyleSheet.create({
  button: {
    position: 'absolute',
    zIndex: 1,
    // Android draws under its status bar.
    top: moderateScale(platformName() === 'ios' ? 20 : 30),
    left: moderateScale(15),
    alignItems: 'center',
    justifyContent: 'center',
    width: moderateScale(30),
    height: moderateScale(30),
  },
  arrow: { width: moderateScale(16), height: moderateScale(16) },
});
