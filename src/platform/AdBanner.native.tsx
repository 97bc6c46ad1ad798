import { View } from 'react-native';
import { GAMBannerAd } from 'react-native-google-mobile-ads';
import type { AdBannerProps } from './AdBanner';
import { getAdDimensions } from './adSize';

export function AdBanner({ adUnitID, size, onLoaded, style }: AdBannerProps) {
  return (
    <View style={style}>
      {/* The SDK throws during rendering if the ad unit ID is empty. */}
      {adUnitID ? (
        <GAMBannerAd
          unitId={adUnitID}
          sizes={[getAdDimensions(size).join('x')]}
          onAdLoaded={() => onLoaded?.()}
        />
      ) : null}
    </View>
  );
}
