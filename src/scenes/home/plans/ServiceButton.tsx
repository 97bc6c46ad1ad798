import { StyleSheet } from 'react-native';
import { useSelector } from 'react-redux';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import type { ProviderRecord } from '@/constants/records';
import { useContextStore } from '@/context-store/StoreProvider';
import { Image } from '@/platform/Image';
import type { RootState } from '@/store/rootReducers';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';

type ServiceButtonProps = { service: ProviderRecord; onPress: () => void };

/** Plays a title that comes with the person's plan, and offers a plan for every other one. */
export function ServiceButton({ service, onPress }: ServiceButtonProps) {
  const hasPlan = useContextStore((state) => state.showHideHomeScreenCTA);
  const isExpired = useSelector((state: RootState) => state.expiryPlanReducer.isCurrentPlanExpired);
  const isInPlan = useSelector((state: RootState) =>
    state.plansReducer.mySubscriptionPlans[0]?.providers?.some(({ name }) => name === service.name),
  );
  const plays = hasPlan && !isExpired && isInPlan;
  return (
    <Touchable onPress={onPress} style={[styles.button, plays && styles.playButton]}>
      {plays && <Image source={IMAGES.blackPlay} contentFit="contain" style={styles.playIcon} />}
      <AppText text={plays ? UI_TEXT.play : UI_TEXT.subscribe} fontStyle="semiBold" style={styles.text} />
    </Touchable>
  );
}

const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: moderateScale(6),
    width: moderateScale(100),
    height: moderateScale(35),
    borderRadius: moderateScale(5),
    backgroundColor: color.accent,
  },
  playButton: { width: moderateScale(77) },
  playIcon: { width: moderateScale(12), height: moderateScale(12) },
  text: { color: color.ink, fontSize: moderateScale(15) },
});
