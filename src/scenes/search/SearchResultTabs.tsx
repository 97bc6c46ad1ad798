import { memo, useEffect, useRef } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { AppButton } from '@/components/ui/button/AppButton';
import { color } from '@/theme/colors';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale, Scale } from '@/theme/scale';
import { RESULT_TABS, type ResultTab } from './searchQuery';

type SearchResultTabsProps = { current: ResultTab; onChoose: (tab: ResultTab) => void };

export const SearchResultTabs = memo(function SearchResultTabs({ current, onChoose }: SearchResultTabsProps) {
  const strip = useRef<ScrollView>(null);
  const middles = useRef<Partial<Record<ResultTab, number>>>({});
  // A new text selects "All", which may have been scrolled out of sight.
  useEffect(() => {
    const middle = middles.current[current] ?? 0;
    strip.current?.scrollTo({ x: Math.max(0, middle - Scale.screenWidth / 2), animated: true });
  }, [current]);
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
            middles.current[label] = layout.x + layout.width / 2;
          }}
        >
          <AppButton
            text={label}
            fontStyle={label === current ? 'medium' : 'regular'}
            isSelected={label === current}
            onClick={() => onChoose(label)}
            buttonStyle={[styles.tab, label === current && styles.currentTab]}
            textStyle={[styles.label, label === current && styles.currentLabel]}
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
  currentTab: { backgroundColor: color.accent },
  label: { color: color.captionText, fontSize: moderateScale(11) },
  currentLabel: { color: color.ink },
});
