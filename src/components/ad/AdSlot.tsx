import { memo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { AD_SIZES } from '@/constants/adSizes';
import { store } from '@/store/store';
import { AdBanner } from './AdBanner';
import { adsAllowed } from './adsAllowed';

type AdSlotProps = {
  adUnitID?: string;
  /** A slim banner in place of a rectangle. */
  headerBanner?: boolean;
  /** The page's name among the server's ad switches. Without one the slot stays empty. */
  page?: string;
  /** "ads_promotion" shows on every page. */
  content_type?: string;
};

/** The ad place of a page. It asks once whether the page carries ads. */
export const AdSlot = memo(function AdSlot({
  adUnitID,
  headerBanner = false,
  page,
  content_type,
}: AdSlotProps) {
  // Read at once: a row of a feed that got its height a moment later would push away what somebody reads.
  const [isEnabled] = useState(() => adsAllowed(store.getState().adsReducer.newAdsStatus, page));
  return (
    <View style={styles.slot}>
      {(isEnabled || content_type === 'ads_promotion') && (
        <AdBanner
          adSize={headerBanner ? AD_SIZES.BANNER : AD_SIZES.MEDIUM_RECTANGLE}
          adUnitID={adUnitID}
          content_type={content_type}
          style={styles.centred}
        />
      )}
    </View>
  );
});

const styles = StyleSheet.create({
  slot: { flex: 1 },
  centred: { alignItems: 'center', justifyContent: 'center' },
});
