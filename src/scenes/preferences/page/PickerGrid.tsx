import { useCallback, useMemo, type ComponentType } from 'react';
import { StyleSheet, View } from 'react-native';
import { FlashList, type ListRenderItemInfo } from '@shopify/flash-list';
import { Loader } from '@/components/ui/loading/Loader';
import { moderateScale } from '@/theme/scale';
import { FOOTER_SPACE } from './PickerFooter';
import { PREFERENCE_KINDS, type OptionTypes, type PreferenceKind } from '../preferenceKinds';
import type { PickerState } from '../usePicker';

export type OptionTileProps<Option> = {
  option: Option;
  isSelected: boolean;
  onPress: (option: Option) => void;
};

type PickerGridProps<Kind extends PreferenceKind> = {
  picker: PickerState<Kind>;
  Tile: ComponentType<OptionTileProps<OptionTypes[Kind]>>;
  isAlwaysSelected?: (option: OptionTypes[Kind]) => boolean;
  onPress: (option: OptionTypes[Kind]) => void;
  columns?: number;
  onEndReached?: () => void;
  /** How close to the end the user must get for `onEndReached` to run, as a fraction of the visible height. */
  endThreshold?: number;
  isLoadingMore?: boolean;
  bottomSpace?: number;
};

export function PickerGrid<Kind extends PreferenceKind>({
  picker,
  Tile,
  isAlwaysSelected,
  onPress,
  columns = 2,
  onEndReached,
  endThreshold,
  isLoadingMore = false,
  bottomSpace = FOOTER_SPACE,
}: PickerGridProps<Kind>) {
  const { availableOptions, selected } = picker;
  const idField = PREFERENCE_KINDS[picker.kind].idField as keyof OptionTypes[Kind];
  const selectedIds = useMemo(() => new Set(selected.map((option) => option[idField])), [selected, idField]);
  const renderItem = useCallback(
    ({ item }: ListRenderItemInfo<OptionTypes[Kind]>) => (
      <View style={styles.cell}>
        <Tile
          option={item}
          isSelected={selectedIds.has(item[idField]) || !!isAlwaysSelected?.(item)}
          onPress={onPress}
        />
      </View>
    ),
    [Tile, selectedIds, idField, isAlwaysSelected, onPress],
  );
  return (
    <FlashList
      testID="options"
      data={availableOptions}
      extraData={selectedIds}
      numColumns={columns}
      renderItem={renderItem}
      keyExtractor={getKey}
      onEndReached={onEndReached}
      onEndReachedThreshold={endThreshold}
      showsVerticalScrollIndicator={false}
      ListFooterComponent={
        <View style={[styles.listFooter, { height: bottomSpace }]}>
          {isLoadingMore && <Loader size={25} />}
        </View>
      }
      contentContainerStyle={styles.grid}
    />
  );
}

// Use the index instead of the option's ID, because the server may send the same option on several pages.
const getKey = (_option: object, index: number) => `${index}`;

const styles = StyleSheet.create({
  grid: { paddingHorizontal: moderateScale(10) },
  cell: { alignItems: 'center' },
  listFooter: { paddingTop: moderateScale(10) },
});
