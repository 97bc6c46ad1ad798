import { StyleSheet, View } from 'react-native';
import { AppText } from '@/components/ui/text/AppText';
import type { SubscriptionPlan } from '@/constants/records';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { findKnownService } from '@/utils/knownServices';

const FEATURES = [
  { icon: IMAGES.moviesOrShows, text: '10000+ titles across genres and languages' },
  { icon: IMAGES.daulSharing, text: 'Share with friends and family on up to 2 devices' },
  { icon: IMAGES.hdIcon, text: 'Premium video and audio quality' },
  { icon: IMAGES.multiScreen, text: 'Android, iOS, Web, Android TV and Firestick' },
];

type PlanFeatureGridProps = { planName?: string; item: SubscriptionPlan };

export function PlanFeatureGrid({ planName, item: plan }: PlanFeatureGridProps) {
  const footnotes = (plan.providers ?? []).flatMap(({ name }) => findKnownService(name)?.footnote ?? []);
  return (
    <View style={styles.section}>
      <AppText
        text={planName ? `With ${planName}` : 'With every plan'}
        fontStyle="bold"
        style={styles.heading}
      />
      <View style={styles.grid}>
        {FEATURES.map(({ icon, text }) => (
          <View key={text} style={styles.feature}>
            <Image source={icon} tintColor="#6A35C9" contentFit="contain" style={styles.icon} />
            <AppText text={text} style={styles.text} />
          </View>
        ))}
      </View>
      {footnotes.map((footnote) => (
        <AppText key={footnote} text={footnote} style={styles.footnote} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  section: { marginHorizontal: moderateScale(20), marginTop: moderateScale(20) },
  heading: { marginBottom: moderateScale(10), color: color.black, fontSize: moderateScale(16) },
  grid: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    rowGap: moderateScale(10),
  },
  feature: {
    gap: moderateScale(8),
    width: '48.5%',
    padding: moderateScale(12),
    borderRadius: moderateScale(10),
    backgroundColor: '#F6F2FC',
  },
  icon: { width: moderateScale(24), height: moderateScale(24) },
  text: { color: color.black, fontSize: moderateScale(13), lineHeight: moderateScale(18) },
  footnote: { marginTop: moderateScale(8), color: color.mutedTextOnWhite, fontSize: moderateScale(12) },
});
