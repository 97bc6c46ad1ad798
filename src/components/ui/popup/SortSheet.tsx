import { useEffect, useState } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { SORT_BY } from '@/constants/sortAndRefine';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { ActionIconButton } from '../button/ActionIconButton';
import { AppButton } from '../button/AppButton';
import { Touchable } from '../button/Touchable';
import { AppText } from '../text/AppText';
import { BottomSheet } from './BottomSheet';
import { Text } from '../text/Text';

type SortOption = { label: string; value: string };

type SortSheetProps = {
  style?: StyleProp<ViewStyle>;
  /** Offers release states instead of sort orders, as on a streaming service's page. */
  providers?: boolean;
  /** Called with the selected value and its index. */
  handleSort?: (value: string, index: number) => void;
  handleSortClear?: () => void;
  selectedSortIndex?: number;
};

const RELEASE_STATES: SortOption[] = [
  { label: 'Released', value: SORT_BY.RELEASED },
  { label: 'Upcoming', value: SORT_BY.UPCOMING },
];
const SORT_ORDERS: SortOption[] = [
  { label: 'Relevance', value: SORT_BY.RELEVANCE },
  { label: 'Strimzo rating', value: SORT_BY.STRIMZO_RATING },
  { label: 'Release date', value: SORT_BY.RELEASE_YEAR },
  { label: 'Release year & rating', value: SORT_BY.RELEASE_YEAR_RATING },
];

/** Returns the label of a release state, or undefined for other values. */
export const getReleaseStateLabel = (state?: string | null): string | undefined =>
  RELEASE_STATES.find(({ value }) => value === state)?.label;

/** A round button that opens the sort options of a list. Sorting is up to the page. */
export function SortSheet({
  style,
  providers = false,
  handleSort,
  handleSortClear,
  selectedSortIndex = 0,
}: SortSheetProps) {
  const [isOpen, setIsOpen] = useState(false);
  const close = () => setIsOpen(false);
  return (
    <View style={[styles.circle, style]}>
      <ActionIconButton
        buttonName="Sorting"
        source={IMAGES.sort_active_icon}
        onPress={() => setIsOpen(true)}
      />
      <BottomSheet isOpen={isOpen} onClose={close} style={styles.sheet}>
        <SortOptionsPanel
          hasReleaseStates={providers}
          initialIndex={selectedSortIndex}
          onSort={(value, index) => {
            close();
            handleSort?.(value, index);
          }}
          onClear={() => {
            close();
            handleSortClear?.();
          }}
        />
      </BottomSheet>
    </View>
  );
}

type SortOptionsPanelProps = {
  hasReleaseStates: boolean;
  initialIndex: number;
  onSort: (value: string, index: number) => void;
  onClear: () => void;
};

function SortOptionsPanel({ hasReleaseStates, initialIndex, onSort, onClear }: SortOptionsPanelProps) {
  const [selectedIndex, setSelectedIndex] = useState(initialIndex);
  const options = hasReleaseStates ? RELEASE_STATES : SORT_ORDERS;

  useEffect(() => {
    // Release states have no screen names of their own in analytics. They share those of the sort orders.
    void analyticsTracker.screenView(`/${(SORT_ORDERS[selectedIndex] ?? SORT_ORDERS[3]).value}/ForYou`, '');
  }, [selectedIndex]);

  return (
    <View style={styles.panel}>
      <Text
        text={hasReleaseStates ? UI_TEXT.releaseStatus : UI_TEXT.sortBy}
        heading="section"
        style={styles.heading}
      />
      <View style={styles.line} />
      {options.map(({ label }, index) => (
        <Touchable
          key={label}
          accessibilityRole="radio"
          aria-checked={index === selectedIndex}
          onPress={() => setSelectedIndex(index)}
          style={styles.row}
        >
          <AppText
            text={label}
            fontStyle={index === selectedIndex ? 'semiBold' : 'regular'}
            style={[styles.label, index === selectedIndex && styles.selectedLabel]}
          />
        </Touchable>
      ))}
      <View style={styles.buttons}>
        {!hasReleaseStates && (
          <AppButton
            text={UI_TEXT.clear}
            onClick={() => {
              setSelectedIndex(0);
              onClear();
            }}
            buttonStyle={[styles.button, styles.clearButton]}
            textStyle={styles.clearText}
          />
        )}
        <AppButton
          text={hasReleaseStates ? 'Apply' : 'Sort'}
          onClick={() => onSort(options[selectedIndex].value, selectedIndex)}
          buttonStyle={styles.button}
          textStyle={styles.sortText}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  circle: {
    alignItems: 'center',
    justifyContent: 'center',
    width: moderateScale(30),
    height: moderateScale(30),
    borderRadius: moderateScale(15),
    backgroundColor: color.block,
  },
  sheet: { backgroundColor: color.background },
  panel: { paddingHorizontal: moderateScale(20), paddingBottom: moderateScale(40) },
  heading: { marginBottom: moderateScale(14), fontSize: moderateScale(20) },
  line: { height: 1, backgroundColor: color.sheetLine },
  row: {
    justifyContent: 'center',
    height: moderateScale(59),
    borderBottomWidth: 1,
    borderBottomColor: color.sheetLine,
  },
  label: { color: color.captionText, fontSize: moderateScale(14) },
  selectedLabel: { color: color.activeText },
  buttons: {
    flexDirection: 'row',
    justifyContent: 'center',
    gap: moderateScale(16),
    marginTop: moderateScale(18),
  },
  button: {
    width: moderateScale(142),
    height: moderateScale(45),
    borderWidth: 1,
    borderRadius: moderateScale(28),
    borderColor: color.activeText,
    backgroundColor: 'transparent',
  },
  sortText: { color: color.activeText, fontSize: moderateScale(15) },
  clearButton: { borderColor: color.highlight },
  clearText: { color: color.highlight, fontSize: moderateScale(15) },
});
