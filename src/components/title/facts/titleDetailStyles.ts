import { StyleSheet } from 'react-native';
import { color } from '@/theme/colors';
import { Scale, horizontalScale, moderateScale } from '@/theme/scale';

/** Pictures and players of a title's page are 16 : 9, whatever the phone. */
export const MEDIA_HEIGHT = Scale.screenWidth * 0.5625;

/** What the pages of titles, tournaments and matches look like. */
export const titleDetailStyles = StyleSheet.create({
  backDropImageStyles: { width: '100%', height: MEDIA_HEIGHT },

  /** The facts and the ways to watch. */
  facts: {
    gap: moderateScale(14),
    // The buttons take 94 % of their row, and shall end where the other sections do.
    width: (Scale.screenWidth - moderateScale(20)) / 0.94,
    marginVertical: moderateScale(14),
    marginLeft: moderateScale(10),
  },

  // The line of something that is still to come
  releasingContainer: { flexDirection: 'row', alignItems: 'center', padding: 10 },
  imageInformationStyle: { width: moderateScale(18), height: moderateScale(18) },
  releasingOn: { marginLeft: 5, color: '#de3c6c', fontSize: moderateScale(12) },
  releasingOnView: {
    width: moderateScale(1),
    height: moderateScale(25),
    marginHorizontal: moderateScale(10),
    backgroundColor: color.captionText,
  },
  releasingOnCustionStyle: { color: color.white, fontSize: moderateScale(12) },

  // The box in place of services that there are none of
  emptyProviderMainContainer: {
    flexDirection: 'row',
    alignItems: 'center',
    padding: moderateScale(10),
    marginTop: moderateScale(16),
    marginHorizontal: moderateScale(10),
    borderWidth: 1,
    borderRadius: moderateScale(5),
    borderColor: '#2A1D3F',
    backgroundColor: color.background,
  },
  imageInformation: { width: moderateScale(25), height: moderateScale(25) },
  textMainView: { flex: 1, paddingHorizontal: moderateScale(10) },
  noProvidersText: {
    color: color.white,
    fontSize: moderateScale(13),
    lineHeight: moderateScale(18),
    opacity: 0.5,
  },

  adUnitStyle: { alignSelf: 'center', width: 300, height: 280 },

  // The bar that recommends the app of a service
  promoteWidgetBannerContainer: {
    position: 'absolute',
    right: 0,
    bottom: moderateScale(4),
    left: 0,
    width: '94%',
  },
  premiumBottomTab: {
    flexDirection: 'row',
    alignItems: 'center',
    width: '100%',
    height: horizontalScale(55),
    paddingHorizontal: horizontalScale(12),
    marginTop: horizontalScale(10),
    marginLeft: horizontalScale(11),
    borderRadius: horizontalScale(4),
    backgroundColor: 'rgb(63,38,108)',
  },
  forBetter: { color: color.white, fontSize: 16, textAlign: 'left' },
  premiumBottomBannerDismiss: { position: 'absolute', top: 10, right: 15 },
  premiumBottomBannerDismissIcon: { alignSelf: 'flex-end', width: 11, height: 11 },
});
