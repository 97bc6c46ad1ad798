import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { AppText } from '@/components/ui/text/AppText';
import { Image } from '@/platform/Image';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { WatchButtonFrame, watchButtonStyles } from './WatchButtonFrame';

type PlayCtaButtonProps = {
  title: 'Play' | 'Resume';
  onPress: () => void;
  children: ReactNode;
};

/** "Play" or "Resume", for users whose plan includes the title. */
export const PlayCtaButton = ({ title, onPress, children }: PlayCtaButtonProps) => (
  <WatchButtonFrame onPress={onPress}>
    <Image source={IMAGES.playBlack} contentFit="contain" style={styles.icon} />
    <AppText text={title} fontStyle="semiBold" style={watchButtonStyles.label} />
    <View style={watchButtonStyles.divider} />
    <View style={watchButtonStyles.lines}>{children}</View>
  </WatchButtonFrame>
);

const styles = StyleSheet.create({
  icon: { width: moderateScale(16), height: moderateScale(16), marginRight: moderateScale(8) },
});
