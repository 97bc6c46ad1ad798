import { StyleSheet } from 'react-native';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';

/** Styles of the messages that replace the results. */
export const messageStyles = StyleSheet.create({
  container: {
    flexGrow: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: moderateScale(10),
    padding: moderateScale(24),
  },
  text: { color: color.white, fontSize: moderateScale(16), textAlign: 'center' },
  button: { width: moderateScale(200), marginTop: moderateScale(10) },
});
