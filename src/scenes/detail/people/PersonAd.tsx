import { StyleSheet, View } from 'react-native';
import { AdSlot } from '@/components/ad/AdSlot';
import { adsAllowed } from '@/components/ad/adsAllowed';
import { config } from '@/platform/config';
import { platformName } from '@/platform/platformName';
import { store } from '@/store/store';
import { moderateScale } from '@/theme/scale';

/** The ad on the page of a person. It takes no room where the page carries no ads, nor for people who have a plan. */
export function PersonAd({ contentType }: { contentType?: string }) {
  const isCrew = contentType === 'crew';
  const page = isCrew ? 'crew_detail' : 'cast_detail';
  const { adsReducer, userProfileReducer } = store.getState();
  if (userProfileReducer.userInfo.isPremiumUser || !adsAllowed(adsReducer.newAdsStatus, page)) return null;
  return (
    <View style={styles.place}>
      <AdSlot adUnitID={adUnit(isCrew ? 'Crew' : 'Cast')} page={page} />
    </View>
  );
}

function adUnit(kind: 'Cast' | 'Crew'): string {
  const { AD_NETWORK_CODE: network, AD_APP_WORD: word } = config;
  const [app, system] = platformName() === 'ios' ? ['iPhoneAPP', 'iOS'] : ['AndroidAPP', 'AOS'];
  return `/${network}/${word}_${app}_${kind}_Detail/${word}_${system}_APP_${kind}_Mrec_1`;
}

const styles = StyleSheet.create({ place: { marginVertical: moderateScale(15) } });
