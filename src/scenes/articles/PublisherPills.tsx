import { ScrollView, StyleSheet } from 'react-native';
import { FilterPill } from '@/components/filter/FilterPill';
import { CONTENT_PUBLISHERS } from '@/constants/publishers';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import type { Publisher } from './useArticleList';

type PublisherPillsProps = { selected?: Publisher; onPress: (publisher: Publisher) => void };

const PUBLISHERS = Object.entries(CONTENT_PUBLISHERS) as [Publisher, string][];

export const PublisherPills = ({ selected, onPress }: PublisherPillsProps) => (
  <ScrollView
    horizontal
    showsHorizontalScrollIndicator={false}
    style={styles.strip}
    contentContainerStyle={styles.pills}
  >
    {PUBLISHERS.map(([publisher, name]) => (
      <FilterPill
        key={publisher}
        text={name}
        isActive={publisher === selected}
        onPress={() => onPress(publisher)}
        isWide
      />
    ))}
  </ScrollView>
);

const styles = StyleSheet.create({
  strip: { flexGrow: 0, marginVertical: moderateScale(10) },
  pills: { gap: moderateScale(8), paddingHorizontal: PAGE_MARGIN },
});
