import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useHasActiveOrLoadingPlan } from '@/account/plans/useActivePlan';
import { corvidApi } from '@/api/corvidApi';
import { SERVICE_TILE_SHAPE } from '@/components/service/ServiceTile';
import { SkeletonBlock } from '@/components/ui/loading/SkeletonBlock';
import { HomeSectionHeader } from '@/components/widget/HomeSectionHeader';
import { useWidgetLoad } from '@/components/widget/widgetOutcomes';
import type { RankingEntry } from '@/constants/records';
import { actionDispatch } from '@/context-store/contextStore';
import { useContextStore } from '@/context-store/StoreProvider';
import { platformName } from '@/platform/platformName';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import type { HomeWidgetProps } from '@/scenes/home/homeWidgetProps';
import { PartnerTile } from './PartnerTile';
import { UpgradePlanCard } from './UpgradePlanCard';

/** The services that are included in our plans. */
export function PartnerProvidersWidget({ title, section }: Pick<HomeWidgetProps, 'title' | 'section'>) {
  const [entries, setEntries] = useState<RankingEntry[]>([]);
  // Set once the server's list includes an upgrade. Service pages then offer one, too, until the user's plans change.
  const shouldOfferUpgrade = useContextStore((state) => state.showUpgradeAd);

  const load = async () => {
    const { data: response } = await corvidApi.getSectionData({
      module_name: 'Home',
      platform: platformName(),
      section,
      limit: 10,
    });
    if (!response?.data) return false;
    const newEntries = response.data.rank ?? [];
    setEntries(newEntries);
    if (newEntries.some(({ upgrade_plan }) => upgrade_plan)) actionDispatch('SHOW_UPGRADE_AD', true);
    return true;
  };
  const outcome = useWidgetLoad(load, entries.length > 0);

  if (outcome === 'loading') return <PartnerProvidersSkeleton />;
  if (outcome !== 'shown') return null;
  return (
    <View style={styles.widget}>
      <HomeSectionHeader title={title} />
      <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.strip}>
        {entries.map((entry, index) => (
          <PartnerTile key={entry.provider?._id ?? index} entry={entry} />
        ))}
      </ScrollView>
      {shouldOfferUpgrade && <UpgradePlanCard />}
    </View>
  );
}

function PartnerProvidersSkeleton() {
  const hasPlan = useHasActiveOrLoadingPlan();
  return (
    <View style={[styles.widget, styles.placeholder, hasPlan && styles.withUpgradeCard]}>
      {[0, 1, 2, 3].map((logo) => (
        <SkeletonBlock key={logo} wrapperStyle={SERVICE_TILE_SHAPE} />
      ))}
    </View>
  );
}

const HEADING_HEIGHT = 28;
const LOGO_PADDING = 5;
const UPGRADE_CARD_HEIGHT_WITH_MARGINS = 106;

const styles = StyleSheet.create({
  widget: { marginBottom: 10 },
  placeholder: {
    flexDirection: 'row',
    gap: 6,
    height: moderateScale(HEADING_HEIGHT + LOGO_PADDING) + SERVICE_TILE_SHAPE.height,
    paddingTop: moderateScale(HEADING_HEIGHT + LOGO_PADDING),
    paddingLeft: PAGE_MARGIN,
    overflow: 'hidden',
  },
  withUpgradeCard: {
    height:
      moderateScale(HEADING_HEIGHT + LOGO_PADDING + UPGRADE_CARD_HEIGHT_WITH_MARGINS) +
      SERVICE_TILE_SHAPE.height,
  },
  strip: { gap: 6, paddingTop: moderateScale(LOGO_PADDING), paddingHorizontal: PAGE_MARGIN },
});
