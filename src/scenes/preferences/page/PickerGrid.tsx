import { useCallback, useMemo, type ComponentType } from 'react';
import { StyleSheet, View } from 'react-native';
import { FlashList, type ListRenderItemInfo } from '@shopify/flash-list';
import { Loader } from '@/components/ui/loading/Loader';
import { moderateScale } from '@/theme/scale';
import { FOOTER_SPACE } from './PickerFooter';
import { KINDS, type Options, type PreferenceKind } from '../preferenceKinds';
import type { Picker } from '../usePicker';

export type OptionTileProps<Option> = {
  option: Option;
  isChosen: boolean;
  onPress: (option: Option) => void;
};

type PickerGridProps<Kind extends PreferenceKind> = {
  picker: Picker<Kind>;
  Tile: ComponentType<OptionTileProps<Options[Kind]>>;
  /** Returns whether to show an option as ticked although it isn't chosen. */
  isAlsoSelected?: (option: Options[Kind]) => boolean;
  onPress: (option: Options[Kind]) => void;
  columns?: number;
  onEndReached?: () => void;
  /** As a fraction of the visible length. */
  endThreshold?: number;
  isLoadingMore?: boolean;
  /** Kept free after the last option. */
  bottomSpace?: number;
};

export function PickerGrid<Kind extends PreferenceKind>({
  picker,
  Tile,
  isAlsoSelected,
  onPress,
  columns = 2,
  onEndReached,
  endThreshold,
  isLoadingMore = false,
  bottomSpace = FOOTER_SPACE,
}: PickerGridProps<Kind>) {
  const { offered, chosen } = picker;
  const identity = KINDS[picker.kind].identity as keyof Options[Kind];
  const ticked = useMemo(() => new Set(chosen.map((option) => option[identity])), [chosen, identity]);
  const renderItem = useCallback(
    ({ item }: ListRenderItemInfo<Options[Kind]>) => (
      <View style={styles.cell}>
        <Tile
          option={item}
          isChosen={ticked.has(item[identity]) || !!isAlsoSelected?.(item)}
          onPress={onPress}
        />
      </View>
    ),
    [Tile, ticked, identity, isAlsoSelected, onPress],
  );
  return (
    <FlashList
      testID="options"
      data={offered}
      extraData={ticked}
      numColumns={columns}
      renderItem={renderItem}
      keyExtractor={keyOf}
      onEndReached={onEndReached}
      onEndReachedThreshold={endThreshold}
      showsVerticalScrollIndicator={false}
      ListFooterComponent={
        <View style={[styles.end, { height: bottomSpace }]}>{isLoadingMore && <Loader size={25} />}</View>
      }
      contentContainerStyle={styles.grid}
    />
  );
}

// The server's pages may repeat an option.
const keyOf = (_option: object, place: number) => `${place}`;

const styles = StyleSheet.create({
  grid: { paddingHorizontal: moderateScale(10) },
  cell: { alignItems: 'center' },
  end: { paddingTop: moderateScale(10) },
});
