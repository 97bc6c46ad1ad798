import { StyleSheet, View } from 'react-native';
import { AppText } from '@/components/ui/text/AppText';
import type { SubscriptionPlan } from '@/constants/records';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { formatPrice, formatPlanTerm } from '@/utils/price';
import { WatchButtonFrame, watchButtonStyles } from './WatchButtonFrame';

type PlanOfferButtonProps = {
  title: 'Subscribe to Watch' | 'Upgrade the Plan to Watch';
  /** The plans to choose from, cheapest first. If set, the button shows their number and the lowest price. */
  plans?: SubscriptionPlan[];
  isDisabled?: boolean;
  onPress: () => void;
};

/** For users without a plan that includes the title. A tap opens the plans that do. */
export const PlanOfferButton = ({ title, plans, isDisabled, onPress }: PlanOfferButtonProps) => (
  <WatchButtonFrame onPress={onPress} isDisabled={isDisabled}>
    <View style={watchButtonStyles.lines}>
      <AppText text={title} fontStyle="semiBold" style={watchButtonStyles.label} />
      {!!plans?.length && <PlanCountAndPrice plans={plans} />}
    </View>
    <Image
      source={IMAGES.rightNewArrow}
      contentFit="contain"
      tintColor={color.background}
      style={styles.arrow}
    />
  </WatchButtonFrame>
);

const PlanCountAndPrice = ({ plans }: { plans: SubscriptionPlan[] }) => (
  <AppText style={watchButtonStyles.caption} numberOfLines={2}>
    {`Choose from ${plans.length} packs starting at `}
    <AppText text={plans[0].currency_symbol} style={watchButtonStyles.smallText} />
    {formatPrice(plans[0].plan_discount?.price_after_discount)}
    <AppText text={`per ${formatPlanTerm(plans[0], 'year')}`} style={watchButtonStyles.smallText} />
  </AppText>
);

const styles = StyleSheet.create({ arrow: { width: moderateScale(16), height: moderateScale(16) } });
