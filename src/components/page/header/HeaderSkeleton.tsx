import { StyleSheet, View } from 'react-native';
import { SkeletonBlock } from '@/components/ui/loading/SkeletonBlock';
import { moderateScale } from '@/theme/scale';
import { headerStyles } from './ScreenHeader';

export const HeaderSkeleton = ({ isFloating }: { isFloating: boolean }) => (
  <View style={[headerStyles.header, isFloating && headerStyles.floating]}>
    <SkeletonBlock wrapperStyle={styles.icon} />
    <View style={styles.gap} />
    <SkeletonBlock wrapperStyle={styles.heading} />
  </View>
);

const styles = StyleSheet.create({
  icon: { width: moderateScale(30), height: moderateScale(30) },
  gap: { width: moderateScale(5) },
  heading: { width: moderateScale(150), height: moderateScale(20) },
});
