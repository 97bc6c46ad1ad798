import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { corvidApi } from '@/api/corvidApi';
import { HomeSectionHeader } from '@/components/widget/HomeSectionHeader';
import type { RankingRow } from '@/constants/records';
import { actionDispatch } from '@/context-store/contextStore';
import { useContextStore } from '@/context-store/StoreProvider';
import { platformName } from '@/platform/platformName';
import { useWhenConnected } from '@/platform/whenConnected';
import { PAGE_EDGE } from '@/theme/pageEdge';
import { moderateScale } from '@/theme/scale';
import type { HomeWidgetProps } from '@/scenes/home/homeWidgetProps';
import { PartnerTile } from './PartnerTile';
import { UpgradePlanCard } from './UpgradePlanCard';

/** The services that come with our plans. */
export function PartnerProvidersWidget({ title, section }: Pick<HomeWidgetProps, 'title' | 'section'>) {
  const [rows, setRows] = useState<RankingRow[]>([]);
  // Once a list has offered a bigger plan, every widget offers it until the app ends.
  const offersUpgrade = useContextStore((state) => state.showUpgradeAd);

  useWhenConnected(async () => {
    const { data: answer } = await corvidApi.getSectionData({
      module_name: 'Home',
      platform: platformName(),
      section,
      limit: 10,
    });
    const loaded = answer?.data?.rank ?? [];
    setRows(loaded);
    if (loaded.length === 0) actionDispatch('FETCH_SECTION_DATA_FAILURE', section);
    if (loaded.some(({ upgrade_plan }) => upgrade_plan)) actionDispatch('SHOW_UPGRADE_AD', true);
  });

  if (rows.length === 0) return null;
  return (
    <View style={styles.widget}>
      <HomeSectionHeader title={title} showHeader />
      <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.strip}>
        {rows.map((row, place) => (
          <PartnerTile key={row.provider?._id ?? place} row={row} />
        ))}
      </ScrollView>
      {offersUpgrade && <UpgradePlanCard />}
    </View>
  );
}

const styles = StyleSheet.create({
  widget: { marginBottom: 10 },
  strip: { gap: 6, paddingTop: moderateScale(5), paddingHorizontal: PAGE_EDGE },
});
