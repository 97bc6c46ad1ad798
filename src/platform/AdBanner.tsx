import { useEffect, useRef } from 'react';
import { StyleSheet, Text, View, type StyleProp, type ViewStyle } from 'react-native';
import { color } from '@/theme/colors';
import { adSize } from './adSize';

export type AdBannerProps = {
  unitPath: string;
  size: string;
  onLoaded?: () => void;
  style?: StyleProp<ViewStyle>;
};

export function AdBanner({ unitPath, size, onLoaded, style }: AdBannerProps) {
  const [width, height] = adSize(size);
  const report = useRef(onLoaded);
  useEffect(() => {
    report.current = onLoaded;
  });
  useEffect(() => {
    const timer = setTimeout(() => report.current?.(), 0);
    return () => clearTimeout(timer);
  }, [unitPath, size]);

  return (
    <View testID="ad-banner" style={[styles.box, { width, height }, style]}>
      <Text style={styles.label}>Advertisement</Text>
      <Text style={styles.detail} numberOfLines={1}>
        {height > 60 ? `${width} × ${height}  ${unitPath}` : unitPath}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  box: {
    maxWidth: '100%',
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 12,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: color.fieldBorder,
    borderRadius: 4,
    backgroundColor: color.card,
  },
  label: { color: color.captionText, fontSize: 13, fontWeight: '600' },
  detail: { color: '#7D6BA0', fontSize: 10, marginTop: 2, maxWidth: '100%' },
});
