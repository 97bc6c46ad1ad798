import { StyleSheet } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';

type WeekAccordionHeaderProps = {
  title: string;
  date: string;
  /** Whether the week's titles are visible. Undefined if the week can't be collapsed. */
  expand?: boolean;
  handleAccordion: () => void;
};

export const WeekAccordionHeader = ({ title, date, expand, handleAccordion }: WeekAccordionHeaderProps) => (
  <Touchable
    accessibilityRole={expand === undefined ? 'header' : 'button'}
    aria-expanded={expand}
    disabled={expand === undefined}
    onPress={handleAccordion}
    style={[styles.header, expand !== undefined && styles.collapsible]}
  >
    <AppText text={title} fontStyle="semiBold" style={styles.heading} />
    <AppText text={`(${date})`} style={styles.date} />
    {expand !== undefined && (
      <Image
        source={IMAGES.forwordArrowIconforSettings}
        contentFit="contain"
        style={[styles.arrow, { transform: [{ rotate: expand ? '-90deg' : '90deg' }] }]}
      />
    )}
  </Touchable>
);

const styles = StyleSheet.create({
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    marginHorizontal: PAGE_MARGIN,
    paddingVertical: moderateScale(10),
  },
  collapsible: {
    marginBottom: moderateScale(6),
    paddingHorizontal: moderateScale(12),
    borderRadius: moderateScale(8),
    backgroundColor: color.block,
  },
  heading: { color: color.white, fontSize: moderateScale(15) },
  date: {
    flex: 1,
    marginLeft: moderateScale(6),
    color: color.softText,
    fontSize: moderateScale(13),
  },
  arrow: { width: moderateScale(9), height: moderateScale(14) },
});
