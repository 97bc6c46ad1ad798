import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { hasGoodPlan } from '@/account/plans/useGoodPlan';
import { store } from '@/store/store';
import { moderateScale } from '@/theme/scale';
import { adsAllowed } from './adsAllowed';
import { AdSlot } from './AdSlot';
import { adUnitPath, type AdUnit } from './adUnitPath';

type PageAdBoxProps = {
  unit: AdUnit;
  /** The page's name among the server's ad switches. */
  page: string;
};

/** The ad between the sections of a page. It takes no room where the page carries none, nor for people with a plan. */
export function PageAdBox({ unit, page }: PageAdBoxProps) {
  // Decided once: an ad that came or went later would move what somebody reads.
  const [isShown] = useState(() => {
    const state = store.getState();
    return !hasGoodPlan(state) && adsAllowed(state.adsReducer.newAdsStatus, page);
  });
  if (!isShown) return null;
  return (
    <View style={styles.place}>
      <AdSlot adUnitID={adUnitPath(unit)} page={page} />
    </View>
  );
}

const styles = StyleSheet.create({
  place: { alignSelf: 'center', width: 300, height: 280, marginTop: moderateScale(20) },
});
