import { StyleSheet, View } from 'react-native';
import { openSupportPage } from '@/components/page/openSupportPage';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import type { SubscriptionPlan } from '@/constants/records';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { reportSmallPrintClick } from './planDetailEvents';

/** Links to the subscriber agreement and the FAQ. */
export function PlanSmallPrint({ plan }: { plan: SubscriptionPlan }) {
  const openTerms = () => {
    reportSmallPrintClick('t&c_click', plan);
    void openSupportPage('SUBSCRIBER_AGREEMENT');
  };
  const openFaq = () => {
    reportSmallPrintClick('faq_click', plan);
    void openSupportPage('FAQ');
  };
  return (
    <View style={styles.row}>
      <Touchable accessibilityRole="link" hitSlop={5} onPress={openTerms} style={styles.terms}>
        <AppText text={'By subscribing plans, you agree to our \n'} style={styles.text}>
          <AppText text={UI_TEXT.termsConditions} fontStyle="medium" style={styles.link} />
        </AppText>
      </Touchable>
      <Touchable accessibilityRole="link" hitSlop={14} onPress={openFaq} style={styles.faq}>
        <Image
          source={IMAGES.faqIcon}
          tintColor={color.mutedTextOnWhite}
          contentFit="contain"
          style={styles.faqIcon}
        />
        <AppText text={UI_TEXT.faq} fontStyle="medium" style={[styles.text, styles.link]} />
      </Touchable>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  terms: { flexShrink: 1 },
  text: { color: color.mutedTextOnWhite, fontSize: moderateScale(12), lineHeight: moderateScale(17) },
  link: { textDecorationLine: 'underline' },
  faq: { flexDirection: 'row', alignItems: 'center', gap: moderateScale(5) },
  faqIcon: { width: moderateScale(16), height: moderateScale(16) },
});
