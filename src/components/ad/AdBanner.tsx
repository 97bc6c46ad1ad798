import { memo } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { AD_SIZES } from '@/constants/adSizes';
import { AdBanner as SdkBanner } from '@/platform/AdBanner';
import { useIsTrackingDecided } from '@/platform/analytics/whenTrackingAllowed';
import { getAdSize } from './getAdSize';

type AdBannerProps = {
  /** One of `AD_SIZES`. Promotions pass it to the ad SDK unchanged. */
  adSize?: string;
  adUnitID?: string;
  style?: StyleProp<ViewStyle>;
  content_type?: string;
};

export const AdBanner = memo(function AdBanner({
  adSize = AD_SIZES.BANNER,
  adUnitID = '',
  style,
  content_type,
}: AdBannerProps) {
  const isTrackingDecided = useIsTrackingDecided();
  const size = content_type === 'ads_promotion' ? adSize : getAdSize(adSize);
  return (
    <View style={[styles.box, style]}>
      {isTrackingDecided && <SdkBanner adUnitID={adUnitID} size={size} />}
    </View>
  );
});

const styles = StyleSheet.create({ box: { flex: 1 } });
