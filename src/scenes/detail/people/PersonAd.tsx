import { StyleSheet, View } from 'react-native';
import { AdSlot } from '@/components/ad/AdSlot';
import { adsAllowed } from '@/components/ad/adsAllowed';
import { store } from '@/store/store';
import { moderateScale } from '@/theme/scale';
import { castAdCodes, crewAdCodes } from '../body/adUnits';
import { adUnitPath } from '@/components/ad/adUnitPath';

/** The ad on the page of a person. It takes no room where the page carries no ads, nor for people who have a plan. */
export function PersonAd({ contentType }: { contentType?: string }) {
  const isCrew = contentType === 'crew';
  const { mediumRectangle_1: unit } = isCrew ? crewAdCodes : castAdCodes;
  const page = isCrew ? 'crew_detail' : 'cast_detail';
  const { adsReducer, userProfileReducer } = store.getState();
  if (userProfileReducer.userInfo.isPremiumUser || !adsAllowed(adsReducer.newAdsStatus, page)) return null;
  return (
    <View style={styles.place}>
      <AdSlot adUnitID={adUnitPath(unit)} page={page} />
    </View>
  );
}

const styles = StyleSheet.create({ place: { marginVertical: moderateScale(15) } });
