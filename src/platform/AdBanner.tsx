import { useEffect, useRef } from 'react';
import { StyleSheet, Text, View, type StyleProp, type ViewStyle } from 'react-native';
import { Typography } from '@/theme/typography';
import { getAdDimensions } from './adSize';

export type AdBannerProps = {
  adUnitID: string;
  size: string;
  onLoaded?: () => void;
  style?: StyleProp<ViewStyle>;
};

/** `drawing` is an SVG path in a box of 120 × 120, centred on 0, 0. */
const SAMPLE_ADS = [
  {
    name: 'Kadak Chai',
    slogan: 'Ready before the interval ends.',
    background: '#8F3A14',
    accent: '#FFB347',
    drawing:
      'M-46 4H24V24Q24 54-11 54T-46 24ZM24 12Q50 8 46 24T20 38M-28-10q-8-11 0-22t0-22M-11-10q-8-11 0-22t0-22M6-10q-8-11 0-22t0-22',
  },
  {
    name: 'Baadal Umbrellas',
    slogan: 'For the second half of the sky.',
    background: '#0D5566',
    accent: '#4FD1C5',
    drawing:
      'M0-56V-46M-58 10Q-52-46 0-46T58 10Q44-2 29 10 14-2 0 10-14-2-29 10-44-2-58 10ZM0 10V44Q0 56 12 56T24 44',
  },
  {
    name: 'Jhoola Sofas',
    slogan: 'Nobody has ever seen how it ends.',
    background: '#4B2A8C',
    accent: '#FF7A9E',
    drawing:
      'M-40-8V-28Q-40-42-26-42H26Q40-42 40-28V-8M-58 36V4Q-58-8-46-8T-34 4V12H34V4Q34-8 46-8T58 4V36ZM-46 36V48M46 36V48',
  },
];

export function AdBanner({ adUnitID, size, onLoaded, style }: AdBannerProps) {
  const [width, height] = getAdDimensions(size);
  const onLoadedRef = useRef(onLoaded);
  useEffect(() => {
    onLoadedRef.current = onLoaded;
  });
  useEffect(() => {
    const timer = setTimeout(() => onLoadedRef.current?.(), 0);
    return () => clearTimeout(timer);
  }, [adUnitID, size]);

  const idHash = [...adUnitID].reduce((total, letter) => total + letter.charCodeAt(0), 0);
  const { name, slogan, background, accent, drawing } = SAMPLE_ADS[idHash % SAMPLE_ADS.length];
  const isFlat = height < 140;
  return (
    <View
      testID={`ad ${adUnitID}`}
      style={[styles.banner, { width, height, backgroundColor: background }, isFlat && styles.flat, style]}
    >
      <View style={[styles.disc, { width: height, height, backgroundColor: accent }]} />
      {!isFlat && (
        <svg viewBox="-60 -60 120 120" style={DRAWING_STYLE}>
          <path d={drawing} fill="none" stroke="#fff" strokeWidth="5" strokeLinejoin="round" />
        </svg>
      )}
      <Text style={styles.label}>Advertisement</Text>
      <Text style={[styles.name, isFlat && styles.flatName]} numberOfLines={1}>
        {name}
      </Text>
      <Text style={styles.slogan} numberOfLines={1}>
        {slogan}
      </Text>
    </View>
  );
}

const DRAWING_STYLE = { position: 'absolute', right: '9%', top: '14%', height: '42%' } as const;

const styles = StyleSheet.create({
  banner: {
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
  flatName: { fontSize: 16 },
  slogan: { color: '#fff', fontSize: 13, ...Typography.FONT_MEDIUM },
});
