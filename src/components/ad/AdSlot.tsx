import { memo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { AD_SIZES } from '@/constants/adSizes';
import { store } from '@/store/store';
import { AdBanner } from './AdBanner';
import { areAdsAllowed } from './areAdsAllowed';

type AdSlotProps = {
  adUnitID?: string;
  /** Shows a slim banner instead of a rectangle. */
  headerBanner?: boolean;
  /** The page's key in the server's ad switches. Without a key, the slot only shows promotions. */
  page?: string;
  /** Promotions ("ads_promotion") show on every page, even if its ads are switched off. */
  content_type?: string;
};

export const AdSlot = memo(function AdSlot({
  adUnitID,
  headerBanner = false,
  page,
  content_type,
}: AdSlotProps) {
  // Read once, on mount: a feed row whose height changed later would shift what the user is reading.
  const [hasPageAds] = useState(() => areAdsAllowed(store.getState().adsReducer.newAdsStatus, page));
  return (
    <View style={styles.slot}>
      {(hasPageAds || content_type === 'ads_promotion') && (
        <AdBanner
          adSize={headerBanner ? AD_SIZES.BANNER : AD_SIZES.MEDIUM_RECTANGLE}
          adUnitID={adUnitID}
          content_type={content_type}
          style={styles.banner}
        />
      )}
    </View>
  );
});

const styles = StyleSheet.create({
  slot: { flex: 1 },
  banner: { alignItems: 'center', justifyContent: 'center' },
});
