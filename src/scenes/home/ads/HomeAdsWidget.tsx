import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { AdSlot } from '@/components/ad/AdSlot';
import { resetQuickFilterCount } from '@/store/quickFilterUsage';
import { AD_SIZES } from '@/constants/adSizes';

type HomeAdsWidgetProps = { adCode: string; adSize: string; content_type: string };

/** An ad that the server can turn off, unlike promotions, which `HomeAd` renders itself. */
export function HomeAdsWidget({ adCode, adSize, content_type }: HomeAdsWidgetProps) {
  // Like ads on title pages, this resets the quick filter count that analytics events report, even while ads are off.
  useEffect(() => {
    void resetQuickFilterCount();
  }, []);
  return (
    <View style={styles.slot}>
      <AdSlot
        adUnitID={adCode}
        headerBanner={adSize === AD_SIZES.BANNER}
        page="home"
        content_type={content_type}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  slot: { position: 'absolute', top: 10, left: 0, right: 0, bottom: 0, alignItems: 'center' },
});
