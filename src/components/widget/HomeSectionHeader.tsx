import { memo } from 'react';
import { StyleSheet, type StyleProp, type TextStyle } from 'react-native';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { Typography } from '@/theme/typography';
import { SectionTitleText } from '@/components/ui/text/SectionTitleText';
import { SeeAllHeader } from '@/components/ui/text/SeeAllHeader';

type HomeSectionHeaderProps = {
  title?: string;
  seeAll?: boolean;
  handleSeeAll?: () => void;
  sectionTitle?: StyleProp<TextStyle>;
};

export const HomeSectionHeader = memo(function HomeSectionHeader({
  title = '',
  seeAll = false,
  handleSeeAll,
  sectionTitle,
}: HomeSectionHeaderProps) {
  return seeAll ? (
    <SeeAllHeader isHomescreen title={title} onPress={handleSeeAll} style={[styles.row, sectionTitle]} />
  ) : (
    <SectionTitleText text={title} style={[styles.heading, sectionTitle]} />
  );
});

const styles = StyleSheet.create({
  row: { marginHorizontal: PAGE_MARGIN, marginTop: moderateScale(10) },
  heading: {
    fontSize: moderateScale(14),
    fontFamily: Typography.FONT_FAMILY_MEDIUM,
    // Matches the heading in `SeeAllHeader`, so that it doesn't move when "See All" appears.
    marginLeft: PAGE_MARGIN,
    marginTop: moderateScale(10),
  },
});
