import { memo } from 'react';
import { StyleSheet, View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import { color } from '@/theme/colors';
import { PAGE_EDGE } from '@/theme/pageEdge';
import { moderateScale } from '@/theme/scale';
import { LightTextButton } from '../button/LightTextButton';
import { SectionTitle } from './SectionTitle';

type SeeAllHeaderProps = {
  title?: string;
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
  seeAllTextStyle?: StyleProp<TextStyle>;
  /** On Home the title opens the full list as well. */
  isHomescreen?: boolean;
  sectionText?: StyleProp<TextStyle>;
  sectionTitleStyle?: StyleProp<TextStyle>;
};

const nothing = () => {};

export const SeeAllHeader = memo(function SeeAllHeader({
  title = '',
  onPress = nothing,
  style,
  seeAllTextStyle,
  isHomescreen = false,
  sectionText,
  sectionTitleStyle,
}: SeeAllHeaderProps) {
  const hasSeeAll = isHomescreen || title !== 'Similar Movies';
  return (
    <View style={[styles.row, style]}>
      {isHomescreen ? (
        <LightTextButton
          title={title}
          fontStyle="semiBold"
          onPress={onPress}
          style={[styles.homeTitle, sectionText]}
        />
      ) : (
        <SectionTitle text={title} style={sectionTitleStyle} />
      )}
      {hasSeeAll && (
        <LightTextButton
          title="See All"
          fontStyle="regular"
          onPress={onPress}
          style={[styles.seeAll, seeAllTextStyle]}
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
    marginHorizontal: PAGE_EDGE,
  },
  homeTitle: { fontSize: moderateScale(14), color: color.white },
  seeAll: { fontSize: moderateScale(12), color: color.softText },
});
