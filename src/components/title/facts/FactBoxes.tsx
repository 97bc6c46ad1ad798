import { Fragment, type ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { AppText } from '@/components/ui/text/AppText';
import { DotSeparator } from '@/components/ui/DotSeparator';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';

type FactBoxesProps = {
  /** The facts in each box. A box is left out if its first fact is missing. */
  facts: readonly (string | number | null | undefined)[][];
  isOnWhite?: boolean;
  /** Shown before the boxes. */
  children?: ReactNode;
};

export function FactBoxes({ facts, isOnWhite = false, children }: FactBoxesProps) {
  const boxes = facts.filter(([first]) => first);
  if (!children && boxes.length === 0) return null;
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      style={styles.scrollView}
      contentContainerStyle={styles.row}
    >
      {children}
      {boxes.map((boxFacts, boxIndex) => (
        <View key={boxIndex} style={[styles.box, isOnWhite && styles.boxOnWhite]}>
          {boxFacts.map((fact, factIndex) => (
            <Fragment key={factIndex}>
              {factIndex > 0 && <DotSeparator />}
              <AppText text={fact} numberOfLines={1} style={[styles.text, isOnWhite && styles.textOnWhite]} />
            </Fragment>
          ))}
        </View>
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  scrollView: { flexGrow: 0, marginTop: moderateScale(10) },
  row: {
    alignItems: 'center',
    gap: moderateScale(8),
    minHeight: moderateScale(30),
    paddingRight: moderateScale(10),
  },
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    height: moderateScale(30),
    paddingHorizontal: moderateScale(10),
    borderWidth: 1,
    borderRadius: 5,
    borderColor: color.faintBorder,
  },
  boxOnWhite: { borderColor: color.lineOnWhite },
  text: { color: color.mutedText, fontSize: moderateScale(12), textAlign: 'center' },
  textOnWhite: { color: color.black },
});
