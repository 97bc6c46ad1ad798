import { StyleSheet } from 'react-native';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';

/** The look of what stands in place of results. */
export const messageStyles = StyleSheet.create({
  message: {
    flexGrow: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: moderateScale(10),
    padding: moderateScale(24),
  },
  text: { color: color.white, fontSize: moderateScale(16), textAlign: 'center' },
  button: {
    minWidth: moderateScale(103),
    height: moderateScale(34),
    marginTop: moderateScale(10),
    borderWidth: 1,
    borderColor: color.white,
    backgroundColor: '#b52424',
  },
  buttonText: { fontSize: moderateScale(13) },
});
