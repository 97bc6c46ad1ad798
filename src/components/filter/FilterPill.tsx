import { StyleSheet } from 'react-native';
import { AppButton } from '@/components/ui/button/AppButton';
import { DotSeparator } from '@/components/ui/DotSeparator';
import { moderateScale } from '@/theme/scale';

type FilterPillProps = { text: string; isActive: boolean; onPress: () => void; isWide?: boolean };

export const FilterPill = ({ text, isActive, onPress, isWide = false }: FilterPillProps) => (
  <AppButton
    text={text}
    fontStyle="medium"
    isSelected={isActive}
    onClick={onPress}
    buttonStyle={[styles.pill, isWide && styles.wide, isActive && styles.active]}
    textStyle={styles.text}
  >
    {isActive && <DotSeparator />}
  </AppButton>
);

export const PILL_HEIGHT = moderateScale(30);

const styles = StyleSheet.create({
  // On most phones, this width cuts off the last visible pill, which shows that the row scrolls.
  pill: {
    minWidth: moderateScale(76),
    height: PILL_HEIGHT,
    paddingHorizontal: moderateScale(6),
    opacity: 0.5,
  },
  wide: { minWidth: moderateScale(125) },
  active: { opacity: 1 },
  text: { fontSize: moderateScale(11) },
});
