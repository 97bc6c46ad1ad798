import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { store } from '@/store/store';
import { moderateScale } from '@/theme/scale';
import { adsAllowed } from '@/components/ad/adsAllowed';
import { AdSlot } from '@/components/ad/AdSlot';
import { restartQuickFilterCount } from '@/store/forYouPlace';
import { movieAdCodes, showAdCodes } from './adUnits';
import { adUnitPath } from '@/components/ad/adUnitPath';

const FILMS = ['movie', 'short_film', 'documentary'];

/** The ad on the page of a title. It takes no room where the page carries no ads. */
export function DetailAdSlot({ contentType = 'movie' }: { contentType?: string }) {
  useEffect(() => {
    void restartQuickFilterCount();
  }, []);
  const { mediumRectangle_1: unit } = FILMS.includes(contentType.toLowerCase()) ? movieAdCodes : showAdCodes;
  const page = contentType === 'show' ? 'show_detail' : 'movie_detail';
  if (!adsAllowed(store.getState().adsReducer.newAdsStatus, page)) return null;
  return (
    <View style={styles.place}>
      <AdSlot adUnitID={adUnitPath(unit)} page={page} />
    </View>
  );
}

const styles = StyleSheet.create({
  place: { alignSelf: 'center', width: 300, height: 280, marginTop: moderateScale(20) },
});
