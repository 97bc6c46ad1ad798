import { memo, useState } from 'react';
import { ScrollView, StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import { scaledPosterLayout } from '@/components/title/posterLayout';
import { RowTitleCard } from '@/components/title/RowTitleCard';
import type { TitleRecord } from '@/constants/records';
import { moderateScale } from '@/theme/scale';

type TitleRowListProps = {
  data: TitleRecord[];
  pageName?: string;
  section?: string;
  widgetName?: string;
  containerStyle?: StyleProp<ViewStyle>;
};

const GAP = moderateScale(10);
const EDGE = moderateScale(15);
/** As many as a phone shows, and one that looks out from the edge. */
const FIRST_CARDS = 4;

/**
 * A strip of title cards that scrolls sideways. The cards out of sight are drawn when somebody starts to scroll: most
 * strips of a page are only passed by.
 */
export const TitleRowList = memo(function TitleRowList({
  data,
  pageName,
  section = '',
  widgetName,
  containerStyle,
}: TitleRowListProps) {
  const [isScrolled, setIsScrolled] = useState(false);
  const { width } = scaledPosterLayout(section, 'HomeScreen').poster;
  const fullWidth = 2 * EDGE + data.length * (width + GAP) - GAP;
  return (
    <ScrollView
      horizontal
      onScroll={isScrolled ? undefined : () => setIsScrolled(true)}
      scrollEventThrottle={16}
      showsHorizontalScrollIndicator={false}
      contentContainerStyle={[styles.strip, { minWidth: fullWidth }, containerStyle]}
    >
      {(isScrolled ? data : data.slice(0, FIRST_CARDS)).map((title, index) => (
        <RowTitleCard
          key={index}
          item={title}
          allData={data}
          section={section}
          pageName={pageName}
          widgetName={widgetName}
          style={{ width, ...NO_MARGINS }}
        />
      ))}
    </ScrollView>
  );
});

const NO_MARGINS = { marginLeft: 0, marginRight: 0 };

const styles = StyleSheet.create({
  strip: { gap: GAP, paddingHorizontal: EDGE, marginTop: moderateScale(10) },
});
