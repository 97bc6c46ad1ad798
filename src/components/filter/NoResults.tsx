import { StyleSheet } from 'react-native';
import { AppText } from '@/components/ui/text/AppText';
import { moderateScale } from '@/theme/scale';

/** Stands in place of a list whose filter lets no title through. */
export const NoResults = () => (
  <AppText text="No results to show for the filters applied" fontStyle="bold" style={styles.text} />
);

const styles = StyleSheet.create({
  text: {
    marginTop: moderateScale(220),
    paddingHorizontal: moderateScale(30),
    fontSize: moderateScale(18),
    textAlign: 'center',
  },
});
