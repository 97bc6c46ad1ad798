import { memo } from 'react';
import { StyleSheet, View, type ImageSourcePropType } from 'react-native';
import { color } from '@/theme/colors';
import { AppText } from '@/components/ui/text/AppText';
import { Image } from '@/platform/Image';
import { moderateScale } from '@/theme/scale';

type TabBarItemProps = { focused: boolean; icon: ImageSourcePropType; label: string };

export const TabBarItem = memo(function TabBarItem({ focused, icon, label }: TabBarItemProps) {
  return (
    <View style={styles.item}>
      <Image source={icon} contentFit="contain" style={styles.icon} />
      <AppText
        text={label}
        fontStyle="medium"
        numberOfLines={1}
        style={[styles.label, focused && styles.focusedLabel]}
      />
    </View>
  );
});

const styles = StyleSheet.create({
  item: { alignItems: 'center' },
  icon: { width: moderateScale(16), height: moderateScale(16), marginBottom: moderateScale(2) },
  label: { color: color.softText, fontSize: moderateScale(12), textAlign: 'center' },
  focusedLabel: { color: color.activeText },
});
