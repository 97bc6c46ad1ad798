import { StyleSheet } from 'react-native';
import { color } from '@/theme/colors';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';

export const profileListStyles = StyleSheet.create({
  count: {
    marginHorizontal: PAGE_MARGIN,
    marginBottom: moderateScale(6),
    color: color.captionText,
    fontSize: moderateScale(12),
  },
  row: {
    flexDirection: 'row',
    marginVertical: moderateScale(8),
    marginHorizontal: PAGE_MARGIN,
  },
  details: { flex: 1, marginLeft: moderateScale(14) },
  name: { marginTop: moderateScale(6), color: color.white, fontSize: moderateScale(16) },
  typeAndGenres: { marginTop: moderateScale(4) },
  actions: { flexDirection: 'row', alignItems: 'center', marginTop: moderateScale(15) },
  optionsButton: { width: moderateScale(30), height: moderateScale(30), marginLeft: moderateScale(20) },
});
