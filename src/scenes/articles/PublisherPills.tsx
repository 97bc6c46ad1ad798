import { ScrollView, StyleSheet } from 'react-native';
import { FilterPill } from '@/components/filter/FilterPill';
import { CONTENT_PUBLISHERS } from '@/constants/publishers';
import { PAGE_EDGE } from '@/theme/pageEdge';
import { moderateScale } from '@/theme/scale';
import type { Publisher } from './useArticleList';

type PublisherPillsProps = { chosen?: Publisher; onPress: (publisher: Publisher) => void };

const PUBLISHERS = Object.entries(CONTENT_PUBLISHERS) as [Publisher, string][];

/** Filters the list by publisher. */
export const PublisherPills = ({ chosen, onPress }: PublisherPillsProps) => (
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
        isOn={publisher === chosen}
        onPress={() => onPress(publisher)}
        isWide
      />
    ))}
  </ScrollView>
);

const styles = StyleSheet.create({
  strip: { flexGrow: 0, marginVertical: moderateScale(10) },
  pills: { gap: moderateScale(8), paddingHorizontal: PAGE_EDGE },
});
