import { FlatList, StyleSheet, View } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { FadeModal } from '@/components/ui/popup/FadeModal';
import { SelectableChip } from '@/components/ui/button/SelectableChip';
import { useOverlayToggles } from '@/components/ui/popup/useOverlayToggles';
import { Image } from '@/platform/Image';
import { color, withOpacity } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import type { EpisodeFilterOption } from './episodeFilter';

type EpisodeFilterDropdownProps = {
  data: EpisodeFilterOption[];
  /** The ID of the chosen option. If no option has this ID, the button shows the first one. */
  selectedItem: number;
  onSelection: (option: EpisodeFilterOption) => void;
};

export function EpisodeFilterDropdown({ data, selectedItem, onSelection }: EpisodeFilterDropdownProps) {
  const { isShowingDropdown, toggleDropdownDisplay } = useOverlayToggles();
  const selectedOption = data.find(({ id }) => id === selectedItem) ?? data[0];
  return (
    <>
      <Touchable hitSlop={5} onPress={toggleDropdownDisplay} style={styles.button}>
        <AppText text={selectedOption.value} fontStyle="medium" style={styles.label} />
        <Image source={IMAGES.downArrowMark} contentFit="contain" style={styles.arrow} />
      </Touchable>
      <FadeModal modalVisible={isShowingDropdown} handleClose={toggleDropdownDisplay}>
        <View style={styles.backdrop}>
          <View style={styles.popup}>
            <FlatList
              data={data}
              keyExtractor={(_item, index) => `key${index}`}
              showsVerticalScrollIndicator={false}
              renderItem={({ item }) => (
                <SelectableChip
                  title={item.value}
                  enabled={item.id === selectedItem}
                  buttonStyle={styles.option}
                  textStyle={styles.optionText}
                  onPress={() => {
                    toggleDropdownDisplay();
                    onSelection(item);
                  }}
                />
              )}
            />
          </View>
        </View>
      </FadeModal>
    </>
  );
}

const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    width: moderateScale(124),
    height: moderateScale(35),
    paddingHorizontal: moderateScale(12),
    borderWidth: 1,
    borderRadius: moderateScale(6),
    borderColor: color.frame,
  },
  label: { color: color.white, fontSize: moderateScale(13) },
  arrow: { width: moderateScale(10), height: moderateScale(10) },
  backdrop: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: withOpacity(color.black, 0.34),
  },
  popup: {
    width: moderateScale(210),
    maxHeight: moderateScale(350),
    padding: moderateScale(20),
    borderRadius: moderateScale(5),
    backgroundColor: color.popup,
  },
  option: { width: '100%', marginHorizontal: 0 },
  optionText: { marginLeft: moderateScale(15) },
});
