import { memo, useEffect, useRef } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { AppButton } from '@/components/ui/button/AppButton';
import { color } from '@/theme/colors';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale, Scale } from '@/theme/scale';
import { RESULT_TABS, type ResultTab } from './searchQuery';

type SearchResultTabsProps = { selectedTab: ResultTab; onSelect: (tab: ResultTab) => void };

export const SearchResultTabs = memo(function SearchResultTabs({
  selectedTab,
  onSelect,
}: SearchResultTabsProps) {
  const strip = useRef<ScrollView>(null);
  const tabCenters = useRef<Partial<Record<ResultTab, number>>>({});
  // Changing the search text selects "All", which may be scrolled out of sight.
  useEffect(() => {
    const center = tabCenters.current[selectedTab] ?? 0;
    strip.current?.scrollTo({ x: Math.max(0, center - Scale.screenWidth / 2), animated: true });
  }, [selectedTab]);
  return (
    <ScrollView
      ref={strip}
      horizontal
      keyboardShouldPersistTaps="handled"
      showsHorizontalScrollIndicator={false}
      style={styles.strip}
      contentContainerStyle={styles.tabs}
    >
      {RESULT_TABS.map(({ label }) => (
        <View
          key={label}
          onLayout={({ nativeEvent: { layout } }) => {
            tabCenters.current[label] = layout.x + layout.width / 2;
          }}
        >
          <AppButton
            text={label}
            fontStyle={label === selectedTab ? 'medium' : 'regular'}
            isSelected={label === selectedTab}
            onClick={() => onSelect(label)}
            buttonStyle={[styles.tab, label === selectedTab && styles.selectedTab]}
            textStyle={[styles.label, label === selectedTab && styles.selectedLabel]}
          />
        </View>
      ))}
    </ScrollView>
  );
});

const styles = StyleSheet.create({
  strip: { flexGrow: 0, flexShrink: 0, marginBottom: moderateScale(10) },
  tabs: { gap: moderateScale(6), paddingHorizontal: PAGE_MARGIN },
  tab: { height: moderateScale(30), backgroundColor: color.background },
  selectedTab: { backgroundColor: color.accent },
  label: { color: color.captionText, fontSize: moderateScale(11) },
  selectedLabel: { color: color.black },
});
