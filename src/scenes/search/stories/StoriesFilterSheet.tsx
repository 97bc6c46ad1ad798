import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { AppButton } from '@/components/ui/button/AppButton';
import { PILL_SHAPE } from '@/components/ui/button/MainButton';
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
  applied: StoryFilter;
  onApply: (filter: StoryFilter) => void;
};

/** Choices take effect when the user presses "Filter Stories". */
export const StoriesFilterSheet = ({ isOpen, onClose, ...choice }: StoriesFilterSheetProps) => (
  <BottomSheet isOpen={isOpen} onClose={onClose}>
    <StoriesFilterForm {...choice} onClose={onClose} />
  </BottomSheet>
);

function StoriesFilterForm({ applied, onApply, onClose }: Omit<StoriesFilterSheetProps, 'isOpen'>) {
  const [filter, setFilter] = useState(applied);
  const change = (changes: Partial<StoryFilter>) => setFilter({ ...filter, ...changes });
  const { isNewestFirst } = filter;
  return (
    <>
      <ScrollView contentContainerStyle={styles.choices}>
        <AppText text="Filter Stories By" heading="section" fontStyle="semiBold" style={styles.title} />
        {STORY_KINDS.map(({ label }, kind) => (
          <Option key={label} label={label} isOn={kind === filter.kind} onPress={() => change({ kind })} />
        ))}
        <AppText text="Source" heading="section" fontStyle="medium" style={styles.heading} />
        {STORY_SOURCES.map(({ label }, source) => (
          <Option
            key={label}
            label={label}
            isOn={source === filter.source}
            onPress={() => change({ source })}
          />
        ))}
        <AppText text="Sort By" heading="section" fontStyle="medium" style={styles.heading} />
        <View style={styles.sort}>
          <AppText text="Relevance" style={[styles.label, !isNewestFirst && styles.chosenLabel]} />
          <SwitchButton
            variant="onWhite"
            label="Newest first"
            value={isNewestFirst}
            onPress={() => change({ isNewestFirst: !isNewestFirst })}
          />
          <AppText text="Recent" style={[styles.label, isNewestFirst && styles.chosenLabel]} />
        </View>
      </ScrollView>
      <AppButton
        text="Filter Stories"
        fontStyle="medium"
        onClick={() => {
          onClose();
          onApply(filter);
        }}
        buttonStyle={styles.apply}
      />
    </>
  );
}

const Option = ({ label, isOn, onPress }: { label: string; isOn: boolean; onPress: () => void }) => (
  <Touchable accessibilityRole="radio" aria-checked={isOn} onPress={onPress} style={styles.option}>
    <View style={[styles.dot, isOn && styles.chosenDot]} />
    <AppText
      text={label}
      fontStyle={isOn ? 'semiBold' : 'regular'}
      style={[styles.label, isOn && styles.chosenLabel]}
    />
  </Touchable>
);

const styles = StyleSheet.create({
  choices: { paddingHorizontal: 20 },
  title: { marginBottom: moderateScale(8), color: color.ink, fontSize: moderateScale(20) },
  heading: {
    marginTop: moderateScale(16),
    marginBottom: moderateScale(6),
    color: color.ink,
    fontSize: moderateScale(16),
  },
  option: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: moderateScale(33) },
  dot: { width: 6, height: 6, borderRadius: 3 },
  chosenDot: { backgroundColor: color.pink },
  label: { color: color.ink, fontSize: moderateScale(16) },
  chosenLabel: { color: color.violetOnWhite },
  sort: { flexDirection: 'row', alignItems: 'center', gap: 12, marginLeft: 16 },
  apply: {
    ...PILL_SHAPE,
    height: moderateScale(50),
    marginTop: moderateScale(16),
    marginBottom: 24,
    marginHorizontal: 20,
    backgroundColor: color.violetOnWhite,
  },
});
