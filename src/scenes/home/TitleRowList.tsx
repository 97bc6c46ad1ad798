import { useCallback, useMemo } from 'react';
import { FlatList, StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import { scaledPosterLayout } from '@/components/posterLayout';
import { RowTitleCard } from '@/components/RowTitleCard';
import type { TitleRecord } from '@/constants/records';
import { moderateScale } from '@/theme/scale';

type TitleRowListProps = {
  data: TitleRecord[];
  pageName?: string;
  section?: string;
  widgetName?: string;
  containerStyle?: StyleProp<ViewStyle>;
};

// The posters are wider than the cards' boxes, and reach over their left edge.
const GAP = moderateScale(18);
const EDGE = moderateScale(20);

const keyOf = (_title: TitleRecord, index: number) => `key${index}`;

/** A strip of title cards that scrolls sideways. Cards out of sight wait until somebody scrolls to them. */
export function TitleRowList({
  data,
  pageName,
  section = '',
  widgetName,
  containerStyle,
}: TitleRowListProps) {
  const step = useMemo(() => {
    const { width, marginLeft, marginRight } = scaledPosterLayout(section, 'HomeScreen');
    return marginLeft + width + marginRight + GAP;
  }, [section]);
  const renderCard = useCallback(
    ({ item }: { item: TitleRecord }) => (
      <RowTitleCard
        item={item}
        allData={data}
        section={section}
        pageName={pageName}
        widgetName={widgetName}
      />
    ),
    [data, section, pageName, widgetName],
  );
  return (
    <FlatList
      horizontal
      data={data}
      renderItem={renderCard}
      keyExtractor={keyOf}
      getItemLayout={(_data, index) => ({ length: step, offset: EDGE + step * index, index })}
      initialNumToRender={4}
      windowSize={3}
      showsHorizontalScrollIndicator={false}
      contentContainerStyle={[styles.strip, containerStyle]}
    />
  );
}

const styles = StyleSheet.create({
  strip: { gap: GAP, paddingLeft: EDGE, marginTop: moderateScale(10) },
});
