import { StyleSheet, View, type ImageSourcePropType } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { color } from '@/theme/colors';
import { AppText } from '@/components/ui/AppText';
import { Image } from '@/platform/Image';
import { moderateScale } from '@/theme/scale';

type TabBarItemProps = { focused: boolean; icon: ImageSourcePropType; label: string };

export function TabBarItem({ focused, icon, label }: TabBarItemProps) {
  return (
    <SafeAreaView edges={['bottom']}>
      <View style={styles.item}>
        <Image source={icon} contentFit="contain" style={styles.icon} />
        <AppText
          text={label}
          fontStyle="medium"
          numberOfLines={1}
          style={[styles.label, focused && styles.current]}
        />
      </View>
    </SafeAreaView>
  );
}

const styles = StyleSheet.create({
  item: { alignItems: 'center' },
  icon: { width: moderateScale(16), height: moderateScale(16), marginBottom: moderateScale(2) },
  label: { color: '#D5C6F3', fontSize: moderateScale(12), textAlign: 'center' },
  current: { color: color.activeText },
});
