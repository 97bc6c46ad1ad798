import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import { Image } from '@/platform/Image';
import { refreshConnection } from '@/platform/network';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { layout } from '@/theme/layout';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { AppButton } from '@/components/ui/button/AppButton';
import { AppText } from '@/components/ui/text/AppText';
import { GradientView } from '@/components/ui/image/GradientView';

const GRADIENT_COLORS = ['#ED1E1E', '#B50000'] as const;
const BOTTOM_RIGHT = { x: 1, y: 1 };
const TOP_LEFT = { x: 0, y: 0 };

/** Shown while the phone is offline. Once closed, it stays hidden on that screen until the next outage. */
export function OfflineBanner() {
  const [isVisible, setIsVisible] = useState(true);
  if (!isVisible) return null;

  const tryAgain = () =>
    refreshConnection().then((connection) => connection !== 'none' && setIsVisible(false));

  return (
    <GradientView colors={GRADIENT_COLORS} start={BOTTOM_RIGHT} end={TOP_LEFT} style={styles.strip}>
      <Image
        source={IMAGES.reportaProblem}
        tintColor={color.white}
        contentFit="contain"
        style={styles.warning}
      />
      <AppText text={UI_TEXT.noInternetText} fontStyle="medium" style={styles.message} />
      <AppButton
        text="Try again"
        onClick={tryAgain}
        buttonStyle={styles.button}
        textStyle={styles.buttonText}
      />
      <Touchable accessibilityLabel="Close" hitSlop={12} onPress={() => setIsVisible(false)}>
        <Image source={IMAGES.whiteCloseIcon} contentFit="contain" style={styles.close} />
      </Touchable>
    </GradientView>
  );
}

const styles = StyleSheet.create({
  strip: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: moderateScale(12),
    paddingVertical: moderateScale(10),
  },
  warning: { width: moderateScale(15), height: moderateScale(15) },
  // Leaves room for the icons and the button.
  message: { width: layout.SCREEN_WIDTH - 168, color: color.white, fontSize: moderateScale(11) },
  button: {
    height: moderateScale(20),
    paddingHorizontal: moderateScale(8),
    borderWidth: 1,
    borderColor: color.white,
    backgroundColor: '#b52424',
  },
  buttonText: { color: color.white, fontSize: moderateScale(10) },
  close: { width: moderateScale(11), height: moderateScale(11) },
});
