import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { hasActivePlan } from '@/account/plans/useActivePlan';
import { store } from '@/store/store';
import { moderateScale } from '@/theme/scale';
import { adsAllowed } from './adsAllowed';
import { AdSlot } from './AdSlot';
import { adUnitPath, type AdUnit } from './adUnitPath';

type PageAdBoxProps = {
  unit: AdUnit;
  /** The page's key in the server's ad switches. */
  page: string;
};

/** An ad between the sections of a page. Renders nothing for users with a plan, or if the page has no ads. */
export function PageAdBox({ unit, page }: PageAdBoxProps) {
  // Decided once, on mount: an ad that came or went later would shift what the user is reading.
  const [isShown] = useState(() => {
    const state = store.getState();
    return !hasActivePlan(state) && adsAllowed(state.adsReducer.newAdsStatus, page);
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
