import { StyleSheet } from 'react-native';
import { CloseButton } from '@/components/ui/button/CloseButton';
import { AnnouncedText } from '@/components/ui/text/AnnouncedText';
import { GradientView } from '@/components/ui/image/GradientView';
import { actionDispatch } from '@/context-store/contextStore';
import { useContextStore } from '@/context-store/StoreProvider';
import { color } from '@/theme/colors';

const COLORS = ['#392121', '#39212199', '#121010'] as const;

/** The usual height. Larger text makes the banner taller. */
export const PLAN_CANCEL_BANNER_HEIGHT = 60;

export function PlanCancelBanner() {
  const { description } = useContextStore((state) => state.planCancelSuccessBanner);
  return (
    <GradientView colors={COLORS} style={styles.strip}>
      <AnnouncedText text={description} fontStyle="medium" style={styles.text} />
      <CloseButton
        onPress={() => actionDispatch('SET_PLAN_CANCEL_SUCCESS_BANNER', { show: false, description: '' })}
      />
    </GradientView>
  );
}

const styles = StyleSheet.create({
  strip: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 14,
    minHeight: PLAN_CANCEL_BANNER_HEIGHT,
    paddingVertical: 6,
    paddingHorizontal: 14,
  },
  text: { flexShrink: 1, color: color.white, fontSize: 12.5 },
});
