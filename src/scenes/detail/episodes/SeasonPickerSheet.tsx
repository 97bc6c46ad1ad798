import { useImperativeHandle, useRef, useState, type Ref } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { SpringSheet, type SpringSheetHandle } from '@/components/ui/popup/SpringSheet';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import type { EpisodeFilterOption } from './episodeFilter';

type ShowOptions = { title: string; onPressSeason?: (season: EpisodeFilterOption) => void };

export type SeasonPickerSheetHandle = {
  show(options: ShowOptions): void;
  hide(onHidden?: () => void): void;
};

type SeasonPickerSheetProps = {
  ref?: Ref<SeasonPickerSheetHandle>;
  seasons: EpisodeFilterOption[];
  /** The selected season's ID. */
  selectedSeason?: number;
};

const SPRING = { damping: 22, mass: 1, stiffness: 190 };
const NO_OPTIONS: ShowOptions = { title: '' };

/** Lists the seasons of a series. It stays open after a choice, so `onPressSeason` has to call `hide`. */
export function SeasonPickerSheet({ ref, seasons, selectedSeason }: SeasonPickerSheetProps) {
  const sheet = useRef<SpringSheetHandle>(null);
  const [{ title, onPressSeason }, setOptions] = useState(NO_OPTIONS);

  const hide = (onHidden?: () => void) =>
    sheet.current?.hide(() => {
      setOptions(NO_OPTIONS);
      onHidden?.();
    });

  useImperativeHandle(ref, () => ({
    show(options) {
      setOptions(options);
      sheet.current?.show();
    },
    hide,
  }));

  return (
    <SpringSheet ref={sheet} springConfig={SPRING} onPressClose={() => hide()} cardStyle={styles.card}>
      <View style={styles.row}>
        <AppText text={title} heading="section" fontStyle="bold" numberOfLines={1} style={styles.title} />
      </View>
      <ScrollView showsVerticalScrollIndicator={false}>
        {seasons.map((season, index) => {
          const isSelected = season.id === selectedSeason;
          return (
            <Touchable
              key={`season-${index}`}
              accessibilityRole="radio"
              aria-checked={isSelected}
              onPress={() => onPressSeason?.(season)}
              style={styles.row}
            >
              {isSelected && <View style={styles.dot} />}
              <AppText
                text={season.value}
                fontStyle={isSelected ? 'semiBold' : 'regular'}
                style={[styles.season, isSelected && styles.selected]}
              />
            </Touchable>
          );
        })}
      </ScrollView>
    </SpringSheet>
  );
}

const styles = StyleSheet.create({
  card: { paddingVertical: 0, paddingHorizontal: moderateScale(20) },
  row: {
    justifyContent: 'center',
    height: moderateScale(55),
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: color.sheetLineOnWhite,
  },
  title: { color: color.black, fontSize: moderateScale(16) },
  season: { color: color.black, fontSize: moderateScale(15) },
  selected: { color: color.activeOnWhite },
  dot: {
    position: 'absolute',
    left: -moderateScale(12),
    width: moderateScale(6),
    height: moderateScale(6),
    borderRadius: moderateScale(3),
    backgroundColor: color.activeOnWhite,
  },
});
