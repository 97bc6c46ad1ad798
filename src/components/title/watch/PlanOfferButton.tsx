import { StyleSheet, View } from 'react-native';
import type { PlanOffer } from '@/account/plans/planOffer';
import { AppText } from '@/components/ui/text/AppText';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { WatchButton, watchButtonStyles as styles } from './WatchButton';

type PlanOfferButtonProps = {
  title: 'Subscribe to Watch' | 'Upgrade the Plan to Watch';
  /** The plans to choose from, where the button is to name them. */
  offer?: PlanOffer;
  isDisabled?: boolean;
  onPress: () => void;
};

/** The way to a plan that brings the title. */
export const PlanOfferButton = ({ title, offer, isDisabled, onPress }: PlanOfferButtonProps) => (
  <WatchButton onPress={onPress} isDisabled={isDisabled}>
    <View style={styles.lines}>
      <AppText text={title} fontStyle="semiBold" style={styles.label} />
      {!!offer?.plans.length && <Packs {...offer} />}
    </View>
    <Image
      source={IMAGES.rightNewArrow}
      contentFit="contain"
      tintColor={color.background}
      style={own.arrow}
    />
  </WatchButton>
);

function Packs({ plans, cheapest }: PlanOffer) {
  if (!cheapest) return <AppText text={`Choose from ${plans.length} packs`} style={styles.caption} />;
  return (
    <AppText style={styles.caption} numberOfLines={1}>
      {`Choose from ${plans.length} packs starting at `}
      <AppText text={cheapest.currency_symbol} style={styles.small} />
      {cheapest.plan_discount?.price_after_discount}
      <AppText text="per year" style={styles.small} />
    </AppText>
  );
}

const own = StyleSheet.create({ arrow: { width: moderateScale(16), height: moderateScale(16) } });
