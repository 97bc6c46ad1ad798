import { useCallback, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useFocusEffect } from '@react-navigation/native';
import { AdBanner } from '@/components/ad/AdBanner';
import { areAdsAllowed } from '@/components/ad/areAdsAllowed';
import { useHasBeenFocused } from '@/components/page/useHasBeenFocused';
import { store } from '@/store/store';
import { getHomeAdSize, isPromotion } from './adRules';
import { HomeAdsWidget } from './HomeAdsWidget';

type HomeAdProps = {
  content_type: string;
  adCode: string;
  adSize: string;
  isPremiumUser: boolean;
};

const areHomeAdsAllowed = () => areAdsAllowed(store.getState().adsReducer.newAdsStatus, 'home');

/** An ad between the widgets. Its space is reserved in advance, so that the page doesn't shift when the ad loads. */
export function HomeAd({ content_type, adCode, adSize, isPremiumUser }: HomeAdProps) {
  // Only updated when Home comes to the front, so that ads don't appear or disappear while the user is reading.
  const [canShowAds, setCanShowAds] = useState(areHomeAdsAllowed);
  useFocusEffect(useCallback(() => setCanShowAds(areHomeAdsAllowed()), []));
  const hasBeenFocused = useHasBeenFocused();
  const reservedSize = getHomeAdSize({ content_type, adCode, isPremiumUser, canShowAds });
  if (!reservedSize) return null;
  return (
    <View style={[styles.ad, reservedSize]}>
      {!hasBeenFocused ? null : isPromotion(content_type) ? (
        <AdBanner adUnitID={adCode} adSize={adSize} content_type={content_type} />
      ) : (
        // The key remounts the ad, which only checks on mount whether ads are allowed.
        <HomeAdsWidget key={String(canShowAds)} adCode={adCode} adSize={adSize} content_type={content_type} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  ad: { alignSelf: 'center', alignItems: 'center', justifyContent: 'center' },
});
