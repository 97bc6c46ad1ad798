import { StyleSheet } from 'react-native';
import { color } from '@/theme/colors';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { cornerClipping } from '@/theme/cornerClipping';
import { moderateScale, Scale } from '@/theme/scale';

// With the usual gap, the trailer button would overlap the button before it on the narrowest phones.
export const BUTTON_GAP = Scale.screenWidth < 340 ? 3 : moderateScale(8);

export const feedListStyles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    marginVertical: moderateScale(6),
    marginHorizontal: PAGE_MARGIN,
  },
  /** Aligns the poster with the heading above the feed. */
  poster: { marginLeft: 0 },
  facts: { flex: 1, marginLeft: moderateScale(10) },
  name: {
    marginTop: moderateScale(4),
    marginRight: moderateScale(30),
    color: color.white,
    fontSize: moderateScale(16),
    lineHeight: moderateScale(21),
  },
  kindLine: { marginTop: moderateScale(5), color: color.captionText, fontSize: moderateScale(12) },
  kind: { color: color.softText, textTransform: 'capitalize' },
  services: { marginTop: moderateScale(4), flexWrap: 'nowrap' },
  chips: { flexDirection: 'row', marginTop: moderateScale(9), gap: moderateScale(6) },
  chip: {
    paddingVertical: moderateScale(2),
    paddingHorizontal: moderateScale(8),
    borderRadius: moderateScale(4),
    ...cornerClipping,
    color: color.softText,
    backgroundColor: color.subtleBackground,
    fontSize: moderateScale(11),
  },

  actions: { flexDirection: 'row', alignItems: 'center', marginTop: moderateScale(15), gap: BUTTON_GAP },
  trailer: { marginLeft: 'auto' },
  frame: {
    alignItems: 'center',
    justifyContent: 'center',
    width: moderateScale(30),
    height: moderateScale(30),
    borderWidth: 1,
    borderRadius: moderateScale(6),
    borderColor: color.faintBorder,
  },
  activeFrame: { borderColor: color.accent },
  frameIcon: { width: 16, height: 16 },
  options: {
    width: moderateScale(30),
    height: moderateScale(30),
    borderRadius: moderateScale(15),
  },

  reasonButton: {
    position: 'absolute',
    top: 0,
    right: moderateScale(-6),
    alignItems: 'center',
    justifyContent: 'center',
    width: moderateScale(30),
    height: moderateScale(30),
  },
  reasonIcon: {
    alignItems: 'center',
    justifyContent: 'center',
    width: moderateScale(18),
    height: moderateScale(18),
    borderRadius: moderateScale(9),
    backgroundColor: color.bubble,
  },
  openReasonIcon: { backgroundColor: color.activeText },
  reasonIconText: { color: color.softText, fontSize: moderateScale(13), lineHeight: moderateScale(17) },
  openReasonIconText: { color: color.background },

  badges: { flexDirection: 'row', marginTop: moderateScale(9), gap: moderateScale(10) },
  badge: {
    paddingVertical: 2,
    paddingHorizontal: 6,
    borderRadius: 3,
    ...cornerClipping,
    color: color.white,
    backgroundColor: color.tag,
    fontSize: moderateScale(10),
  },
  releaseDate: { marginTop: moderateScale(8), color: color.white, fontSize: moderateScale(16) },
  calendarServices: { flexDirection: 'row', alignItems: 'center', marginTop: moderateScale(9) },
  serviceLogo: { width: 27, height: 27, marginRight: moderateScale(4), borderRadius: moderateScale(4) },
  theatres: { marginTop: moderateScale(9), color: color.softText, fontSize: moderateScale(12) },

  ad: { marginVertical: 5 },
  footer: { padding: moderateScale(10) },
});
