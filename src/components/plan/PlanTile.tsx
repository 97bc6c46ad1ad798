import { StyleSheet } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';

/** A tile among the service logos, for buying or upgrading a plan. */
export const PlanTile = ({ text, onPress }: { text: string; onPress: () => void }) => (
  <Touchable onPress={onPress} style={styles.tile}>
    <Image
      source={IMAGES.subscriptionBottonIcon}
      tintColor={color.black}
      contentFit="contain"
      style={styles.icon}
    />
    <AppText text={text} fontStyle="bold" style={styles.text} />
  </Touchable>
);

const styles = StyleSheet.create({
  tile: {
    alignItems: 'center',
    justifyContent: 'center',
    gap: 5,
    width: 106,
    height: 60,
    borderRadius: 4,
    backgroundColor: color.accent,
  },
  icon: { width: 19, height: 15 },
  text: { color: color.black, fontSize: moderateScale(12) },
});
