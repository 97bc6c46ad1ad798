import { View } from 'react-native';
import { GAMBannerAd } from 'react-native-google-mobile-ads';
import type { AdBannerProps } from './AdBanner';
import { adSize } from './adSize';

export function AdBanner({ unitPath, size, onLoaded, style }: AdBannerProps) {
  return (
    <View style={style}>
      {/* The SDK throws during rendering if the unit ID is empty. */}
      {unitPath ? (
        <GAMBannerAd unitId={unitPath} sizes={[adSize(size).join('x')]} onAdLoaded={() => onLoaded?.()} />
      ) : null}
    </View>
  );
}
