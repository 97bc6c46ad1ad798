import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale, Scale } from '@/theme/scale';
import { Touchable } from '../button/Touchable';

export type PopupFrameProps = {
  handleCloseAction?: () => void;
  /** "wide" spans the screen, "tall" has room for an image, "options" is for menus. */
  variant?: 'panel' | 'wide' | 'tall' | 'options';
  children?: ReactNode;
};

export function PopupFrame({ handleCloseAction, variant = 'panel', children }: PopupFrameProps) {
  return (
    <View style={styles.page}>
      <View style={[styles.panel, styles[variant]]}>
        <Image source={IMAGES.onboardTopBackgroundImage} contentFit="fill" style={styles.background} />
        <Touchable
          accessibilityLabel="Close"
          onPress={handleCloseAction}
          style={[styles.closeButton, variant === 'wide' && styles.wideCloseButton]}
        >
          <Image source={IMAGES.cancelIconBanner} contentFit="contain" style={styles.closeIcon} />
        </Touchable>
        {children}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  panel: {
    width: moderateScale(345),
    padding: moderateScale(10),
    paddingBottom: moderateScale(25),
    margin: moderateScale(5),
    borderRadius: moderateScale(8),
    backgroundColor: color.popup,
  },
  // `maxWidth` is for pop-ups inside a feed, which is narrower than the screen.
  wide: { width: Scale.screenWidth, maxWidth: '100%', height: moderateScale(200) },
  tall: { width: moderateScale(345), height: moderateScale(390), borderRadius: moderateScale(10) },
  options: {
    width: moderateScale(345),
    padding: moderateScale(10),
    margin: moderateScale(5),
    borderRadius: moderateScale(10),
  },
  background: {
    position: 'absolute',
    top: 0,
    left: 0,
    width: '100%',
    height: '90%',
    borderRadius: moderateScale(10),
  },
  closeButton: { alignSelf: 'flex-end' },
  wideCloseButton: { marginRight: moderateScale(5), marginVertical: moderateScale(5) },
  closeIcon: { width: moderateScale(34), height: moderateScale(34), borderRadius: moderateScale(17) },
});
