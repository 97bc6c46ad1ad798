import { StyleSheet, View } from 'react-native';
import { AppText } from '@/components/ui/text/AppText';
import { Image } from '@/platform/Image';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { titleDetailStyles as styles } from './titleDetailStyles';

type ComingNoticeProps = {
  /** "Releasing on 04 Jun 2026" */
  text: string;
  /** How long it will take; "" when that goes without saying. */
  wait?: string;
  /** People wait for the hour of a match, not for that of a film. */
  isLarge?: boolean;
};

/** When something starts that is still to come. */
export const ComingNotice = ({ text, wait, isLarge = false }: ComingNoticeProps) => (
  <View style={[styles.releasingContainer, { padding: 0 }]}>
    <Image source={IMAGES.information_new} contentFit="contain" style={styles.imageInformationStyle} />
    <AppText text={text} fontStyle="semiBold" style={[styles.releasingOn, isLarge && own.start]} />
    {!!wait && (
      <>
        <View style={styles.releasingOnView} />
        <AppText text={wait} style={[styles.releasingOnCustionStyle, isLarge && own.large]} />
      </>
    )}
  </View>
);

const large = { fontSize: moderateScale(16) };
const own = StyleSheet.create({ large, start: { ...large, color: '#FC4376' } });
