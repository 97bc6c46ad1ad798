import { StyleSheet, View } from 'react-native';
import { AppText } from '@/components/ui/text/AppText';
import { GradientView } from '@/components/ui/image/GradientView';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';

const GRADIENT_COLORS = [color.played, '#C81E5B'] as const;
const LEFT = { x: 0, y: 0 };
const RIGHT = { x: 1, y: 0 };

export const LiveBadge = () => (
  <GradientView colors={GRADIENT_COLORS} start={LEFT} end={RIGHT} style={styles.badge}>
    <View style={styles.ring}>
      <View style={styles.dot} />
    </View>
    <AppText text="LIVE NOW" fontStyle="bold" style={styles.text} />
  </GradientView>
);

const styles = StyleSheet.create({
  badge: {
    position: 'absolute',
    left: moderateScale(10),
    bottom: moderateScale(10),
    flexDirection: 'row',
    alignItems: 'center',
    gap: moderateScale(6),
    height: moderateScale(24),
    paddingHorizontal: moderateScale(9),
    borderRadius: moderateScale(4),
  },
  ring: {
    alignItems: 'center',
    justifyContent: 'center',
    width: moderateScale(11),
    height: moderateScale(11),
    borderWidth: 1,
    borderRadius: moderateScale(6),
    borderColor: color.white,
  },
  dot: {
    width: moderateScale(5),
    height: moderateScale(5),
    borderRadius: moderateScale(3),
    backgroundColor: color.white,
  },
  text: { color: color.white, fontSize: moderateScale(11), letterSpacing: 0.5 },
});
