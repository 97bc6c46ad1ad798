import { memo } from 'react';
import { StyleSheet, View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import { color } from '@/theme/colors';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { LightTextButton } from '../button/LightTextButton';
import { Touchable } from '../button/Touchable';
import { SectionTitle } from './SectionTitle';

type SeeAllHeaderProps = {
  title?: string;
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
  /** On Home, a tap on the heading also opens the full list. */
  isHomescreen?: boolean;
  sectionTitleStyle?: StyleProp<TextStyle>;
  seeAllTextStyle?: StyleProp<TextStyle>;
};

const noop = () => {};

export const SeeAllHeader = memo(function SeeAllHeader({
  title = '',
  onPress = noop,
  style,
  isHomescreen = false,
  sectionTitleStyle,
  seeAllTextStyle,
}: SeeAllHeaderProps) {
  // Movie pages don't link to the full list of similar movies.
  const hasSeeAll = isHomescreen || title !== 'Similar Movies';
  return (
    <View style={[styles.row, style]}>
      {isHomescreen ? (
        <Touchable isExtraTouchArea hitSlop={8} onPress={onPress} style={styles.heading}>
          <SectionTitle text={title} style={styles.homeHeading} />
        </Touchable>
      ) : (
        <SectionTitle text={title} style={[styles.heading, sectionTitleStyle]} />
      )}
      {hasSeeAll && (
        <LightTextButton
          title="See All"
          screenReaderContext={title}
          fontStyle="regular"
          onPress={onPress}
          style={[styles.seeAll, isHomescreen && styles.homeSeeAll, seeAllTextStyle]}
        />
      )}
    </View>
  );
});

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    marginHorizontal: PAGE_MARGIN,
  },
  // A long heading must leave room for "See All".
  heading: { flexShrink: 1 },
  homeHeading: { fontSize: moderateScale(14) },
  seeAll: { fontSize: moderateScale(12) },
  homeSeeAll: { color: color.softText },
});
