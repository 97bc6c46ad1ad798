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

const GAP = moderateScale(10);
const EDGE = moderateScale(15);

const keyOf = (_title: TitleRecord, index: number) => `key${index}`;

/** A strip of title cards that scrolls sideways. Cards out of sight wait until somebody scrolls to them. */
export function TitleRowList({
  data,
  pageName,
  section = '',
  widgetName,
  containerStyle,
}: TitleRowListProps) {
  const card = useMemo(() => {
    const { width } = scaledPosterLayout(section, 'HomeScreen').poster;
    return { width, marginLeft: 0, marginRight: 0 };
  }, [section]);
  const step = card.width + GAP;
  const renderCard = useCallback(
    ({ item }: { item: TitleRecord }) => (
      <RowTitleCard
        item={item}
        allData={data}
        section={section}
        pageName={pageName}
        widgetName={widgetName}
        style={card}
      />
    ),
    [data, section, pageName, widgetName, card],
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
  strip: { gap: GAP, paddingHorizontal: EDGE, marginTop: moderateScale(10) },
});
