import { StyleSheet } from 'react-native';
import { ActionIconButton } from '@/components/ui/button/ActionIconButton';
import { platformName } from '@/platform/platformName';
import { IMAGES } from '@/theme/images';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';

/** The button's distance from the top, which aligns it with the back arrow of `ScreenHeader`. */
export const BACK_BUTTON_TOP = moderateScale(platformName() === 'ios' ? 15 : 35);

/** The back arrow in the top left corner of onboarding and preference pages. */
export const OnboardingBackButton = ({ onPress }: { onPress?: () => void }) => (
  <ActionIconButton
    buttonName="backButton"
    source={IMAGES.backward_arrow}
    onPress={onPress}
    style={styles.button}
    imageStyle={styles.arrow}
  />
);

const styles = StyleSheet.create({
  button: {
    position: 'absolute',
    zIndex: 1,
    top: BACK_BUTTON_TOP,
    left: PAGE_MARGIN,
    justifyContent: 'center',
    width: moderateScale(30),
    height: moderateScale(30),
  },
  arrow: { width: moderateScale(16), height: moderateScale(16) },
});
