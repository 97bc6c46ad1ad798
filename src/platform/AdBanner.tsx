import { useEffect, useRef } from 'react';
import { StyleSheet, Text, View, type StyleProp, type ViewStyle } from 'react-native';
import { Typography } from '@/theme/typography';
import { adSize } from './adSize';

export type AdBannerProps = {
  unitPath: string;
  size: string;
  onLoaded?: () => void;
  style?: StyleProp<ViewStyle>;
};

/** Made-up brands. */
const SAMPLE_ADS = [
  { name: 'Kadak Chai', line: 'Ready before the interval ends.', ground: '#8F3A14', light: '#FFB347' },
  { name: 'Baadal Umbrellas', line: 'For the second half of the sky.', ground: '#0D5566', light: '#4FD1C5' },
  { name: 'Jhoola Sofas', line: 'Nobody has ever seen how it ends.', ground: '#4B2A8C', light: '#FF7A9E' },
];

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

  const sum = [...unitPath].reduce((before, letter) => before + letter.charCodeAt(0), 0);
  const { name, line, ground, light } = SAMPLE_ADS[sum % SAMPLE_ADS.length];
  const isFlat = height < 140;
  return (
    <View
      testID={`ad ${unitPath}`}
      style={[styles.box, { width, height, backgroundColor: ground }, isFlat && styles.flat, style]}
    >
      <View style={[styles.disc, { width: height, height, backgroundColor: light }]} />
      <Text style={styles.label}>Advertisement</Text>
      <Text style={[styles.name, isFlat && styles.smallName]} numberOfLines={1}>
        {name}
      </Text>
      <Text style={styles.line} numberOfLines={1}>
        {line}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  box: {
    maxWidth: '100%',
    justifyContent: 'flex-end',
    padding: 20,
    borderRadius: 4,
    overflow: 'hidden',
  },
  flat: { paddingVertical: 6, paddingHorizontal: 12 },
  disc: { position: 'absolute', right: '-12%', top: '-30%', borderRadius: 999, opacity: 0.55 },
  label: {
    position: 'absolute',
    right: 16,
    top: 6,
    color: '#fff',
    fontSize: 10,
    ...Typography.FONT_REGULAR,
  },
  name: { color: '#fff', fontSize: 26, ...Typography.FONT_EXTRA_BOLD },
  smallName: { fontSize: 16 },
  line: { color: '#fff', fontSize: 13, ...Typography.FONT_MEDIUM },
});
