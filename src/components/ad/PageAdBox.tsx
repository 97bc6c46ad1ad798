import { ScrollView, StyleSheet } from 'react-native';
import { AdSlot } from './AdSlot';
import { SkeletonBlock } from '@/components/ui/SkeletonBlock';

type PageAdBoxProps = { adUnitID?: string; headerBanner?: boolean; page?: string; content_type?: string };

/** The ad place of a page that shows a placeholder where other pages leave the room empty. */
export const PageAdBox = (props: PageAdBoxProps) => <AdSlot {...props} placeholder={<AdBoxPlaceholder />} />;

const AdBoxPlaceholder = () => (
  <ScrollView horizontal showsHorizontalScrollIndicator={false}>
    <SkeletonBlock wrapperStyle={styles.block} />
  </ScrollView>
);

const styles = StyleSheet.create({
  block: { width: 300, height: 250, borderRadius: 10, marginVertical: 4 },
});
