import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { getAdsStatus } from '@/account/subscriptionService';
import { adsAllowed } from '@/components/ad/adsAllowed';
import { PageAdBox } from '@/components/ad/PageAdBox';
import { AD_SIZES } from '@/constants/adSizes';
import { storage } from '@/platform/storage';

type HomeAdsWidgetProps = {
  adCode?: string;
  adSize?: string;
  page: string;
  content_type?: string;
  section?: string;
};

export function HomeAdsWidget({ adCode = '', adSize = '', page, content_type }: HomeAdsWidgetProps) {
  const [isOn, setIsOn] = useState(false);
  useEffect(() => {
    const look = async () => {
      // An ad on Home starts the count of pages that For You reports anew.
      await storage.set('selectedpage', '0');
      setIsOn(adsAllowed(await getAdsStatus(), page));
    };
    look().catch(() => {});
    // eslint-disable-next-line react-hooks/exhaustive-deps -- an ad that is shown keeps the answer it started with
  }, []);
  if (!adCode || !isOn) return null;
  return (
    <View style={styles.place}>
      <PageAdBox
        adUnitID={adCode}
        headerBanner={adSize === AD_SIZES.BANNER}
        page={page}
        content_type={content_type}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  place: { position: 'absolute', top: 10, left: 0, right: 0, bottom: 0, alignItems: 'center' },
});
