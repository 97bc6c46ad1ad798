import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import { platformName } from '@/platform/platformName';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { AppText } from '@/components/ui/text/AppText';
import { feedListStyles } from './feedListStyles';

type ReasonButtonProps = { isOpen: boolean; onPress: () => void };

/** The "?" button on a card. */
export const ReasonButton = memo(function ReasonButton({ isOpen, onPress }: ReasonButtonProps) {
  return (
    <Touchable
      accessibilityLabel="Why is this recommended?"
      hitSlop={7}
      onPress={onPress}
      style={feedListStyles.reasonButton}
    >
      <View style={[feedListStyles.reasonIcon, isOpen && feedListStyles.openReasonIcon]}>
        <AppText
          text="?"
          fontStyle="bold"
          style={[feedListStyles.reasonIconText, isOpen && feedListStyles.openReasonIconText]}
        />
      </View>
    </Touchable>
  );
});

/** Whether the popup appears above or below the "?". On the first visible card, there may be no room above. */
export type PopupPosition = 'above' | 'below';
/** The popup's height with three lines of text, at the largest font scale. */
const MAX_POPUP_HEIGHT = moderateScale(73);
export const getPopupPosition = (roomAbove: number): PopupPosition =>
  roomAbove < MAX_POPUP_HEIGHT ? 'below' : 'above';

export const ReasonPopup = ({ reason, position }: { reason?: string; position: PopupPosition }) => (
  <View pointerEvents="none" style={[styles.popup, position === 'below' && styles.below]}>
    <AppText text={reason} numberOfLines={3} style={styles.text} />
    {/* This letter serves as the popup's arrow. */}
    {position === 'above' && (
      <AppText text={platformName() === 'ios' ? 'V' : 'v'} fontStyle="bold" style={styles.arrow} />
    )}
  </View>
);

const POPUP_COLOR = color.bubble;

const styles = StyleSheet.create({
  popup: {
    position: 'absolute',
    bottom: '100%',
    right: moderateScale(-2),
    justifyContent: 'center',
    width: moderateScale(148),
    minHeight: moderateScale(51),
    marginBottom: moderateScale(1),
    paddingVertical: moderateScale(5),
    paddingHorizontal: moderateScale(10),
    borderRadius: 8,
    backgroundColor: POPUP_COLOR,
  },
  below: { top: moderateScale(32), bottom: 'auto' },
  text: { color: color.white, fontSize: moderateScale(12), lineHeight: moderateScale(16) },
  arrow: {
    position: 'absolute',
    right: moderateScale(10),
    bottom: moderateScale(-11),
    color: POPUP_COLOR,
    fontSize: moderateScale(16),
  },
});
