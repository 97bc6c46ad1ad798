import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { hasActiveOrLoadingPlan } from '@/account/plans/useActivePlan';
import { store } from '@/store/store';
import { moderateScale } from '@/theme/scale';
import { areAdsAllowed } from './areAdsAllowed';
import { AdSlot } from './AdSlot';
import { getAdUnitPath, type AdUnit } from './adUnitPath';

type PageAdBoxProps = {
  unit: AdUnit;
  /** The page's key in the server's ad switches. */
  page: string;
};

/** An ad between the sections of a page, for users without a plan. */
export function PageAdBox({ unit, page }: PageAdBoxProps) {
  // Decided once, on mount: an ad that appeared or disappeared later would shift what the user is reading.
  const [isVisible] = useState(() => {
    const state = store.getState();
    return !hasActiveOrLoadingPlan(state) && areAdsAllowed(state.adsReducer.newAdsStatus, page);
  });
  if (!isVisible) return null;
  return (
    <View style={styles.box}>
      <AdSlot adUnitID={getAdUnitPath(unit)} page={page} />
    </View>
  );
}

const styles = StyleSheet.create({
  box: { alignSelf: 'center', width: 300, height: 280, marginTop: moderateScale(20) },
});
