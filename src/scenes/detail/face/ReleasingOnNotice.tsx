import { View } from 'react-native';
import { AppText } from '@/components/ui/AppText';
import { titleDetailStyles as styles } from '@/components/title/titleDetailStyles';
import { Image } from '@/platform/Image';
import { IMAGES } from '@/theme/images';
import {
  checkCurrentDateAndPostedDate,
  formatDateAndWeeksToGo,
  getFormattedDateToDisplay,
} from '@/utils/dates';

/** When a title comes out that is still to come. */
export function ReleasingOnNotice({ date }: { date?: string }) {
  if (!checkCurrentDateAndPostedDate(date)) return null;
  const wait = formatDateAndWeeksToGo(date);
  return (
    <View style={[styles.releasingContainer, { padding: 0 }]}>
      <Image source={IMAGES.information_new} contentFit="contain" style={styles.imageInformationStyle} />
      <AppText
        text={`Releasing on ${getFormattedDateToDisplay(date, 'DD MMM YYYY')}`}
        fontStyle="semiBold"
        style={styles.releasingOn}
      />
      {!!wait && (
        <>
          <View style={styles.releasingOnView} />
          <AppText text={wait} style={styles.releasingOnCustionStyle} />
        </>
      )}
    </View>
  );
}
