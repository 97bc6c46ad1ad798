import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { AppButton } from '@/components/ui/button/AppButton';
import { ROUNDED_ENDS } from '@/components/ui/button/MainButton';
import { SwitchButton } from '@/components/ui/button/SwitchButton';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { BottomSheet } from '@/components/ui/popup/BottomSheet';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { STORY_KINDS, STORY_SOURCES, type StoryFilter } from './storyFilter';

type StoriesFilterSheetProps = {
  isOpen: boolean;
  onClose: () => void;
  appliedFilter: StoryFilter;
  onApply: (filter: StoryFilter) => void;
};

/** The filter takes effect when the user taps "Filter Stories". */
export const StoriesFilterSheet = ({ isOpen, onClose, ...formProps }: StoriesFilterSheetProps) => (
  <BottomSheet isOpen={isOpen} onClose={onClose}>
    <StoriesFilterForm {...formProps} onClose={onClose} />
  </BottomSheet>
);

function StoriesFilterForm({ appliedFilter, onApply, onClose }: Omit<StoriesFilterSheetProps, 'isOpen'>) {
  const [filter, setFilter] = useState(appliedFilter);
  const change = (changes: Partial<StoryFilter>) => setFilter({ ...filter, ...changes });
  const { isNewestFirst } = filter;
  return (
    <>
      <ScrollView contentContainerStyle={styles.options}>
        <AppText
          text="Filter Stories By"
          heading="section"
          fontStyle="semiBold"
          style={styles.sheetHeading}
        />
        {STORY_KINDS.map(({ label }, kindIndex) => (
          <Option
            key={label}
            label={label}
            isSelected={kindIndex === filter.kindIndex}
            onPress={() => change({ kindIndex })}
          />
        ))}
        <AppText text="Source" heading="section" fontStyle="medium" style={styles.heading} />
        {STORY_SOURCES.map(({ label }, sourceIndex) => (
          <Option
            key={label}
            label={label}
            isSelected={sourceIndex === filter.sourceIndex}
            onPress={() => change({ sourceIndex })}
          />
        ))}
        <AppText text="Sort By" heading="section" fontStyle="medium" style={styles.heading} />
        <View style={styles.sort}>
          <AppText text="Relevance" style={[styles.label, !isNewestFirst && styles.selectedLabel]} />
          <SwitchButton
            variant="onWhite"
            label="Newest first"
            value={isNewestFirst}
            onPress={() => change({ isNewestFirst: !isNewestFirst })}
          />
          <AppText text="Recent" style={[styles.label, isNewestFirst && styles.selectedLabel]} />
        </View>
      </ScrollView>
      <AppButton
        text="Filter Stories"
        fontStyle="medium"
        onClick={() => {
          onClose();
          onApply(filter);
        }}
        buttonStyle={styles.applyButton}
      />
    </>
  );
}

const Option = ({
  label,
  isSelected,
  onPress,
}: {
  label: string;
  isSelected: boolean;
  onPress: () => void;
}) => (
  <Touchable accessibilityRole="radio" aria-checked={isSelected} onPress={onPress} style={styles.option}>
    <View style={[styles.dot, isSelected && styles.selectedDot]} />
    <AppText
      text={label}
      fontStyle={isSelected ? 'semiBold' : 'regular'}
      style={[styles.label, isSelected && styles.selectedLabel]}
    />
  </Touchable>
);

const styles = StyleSheet.create({
  options: { paddingHorizontal: 20 },
  sheetHeading: { marginBottom: moderateScale(8), color: color.black, fontSize: moderateScale(20) },
  heading: {
    marginTop: moderateScale(16),
    marginBottom: moderateScale(6),
    color: color.black,
    fontSize: moderateScale(16),
  },
  option: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: moderateScale(33) },
  dot: { width: 6, height: 6, borderRadius: 3 },
  selectedDot: { backgroundColor: color.highlight },
  label: { color: color.black, fontSize: moderateScale(16) },
  selectedLabel: { color: color.activeOnWhite },
  sort: { flexDirection: 'row', alignItems: 'center', gap: 12, marginLeft: 16 },
  applyButton: {
    ...ROUNDED_ENDS,
    height: moderateScale(50),
    marginTop: moderateScale(16),
    marginBottom: 24,
    marginHorizontal: 20,
    backgroundColor: color.activeOnWhite,
  },
});
