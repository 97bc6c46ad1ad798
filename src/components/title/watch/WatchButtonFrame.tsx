import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import { color, withOpacity } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';

type WatchButtonFrameProps = { onPress: () => void; isDisabled?: boolean; children: ReactNode };

/** The big green button on title and sports pages, without its content: "Play", a plan offer or "Sign In". */
export const WatchButtonFrame = ({ onPress, isDisabled, children }: WatchButtonFrameProps) => (
  <Touchable hitSlop={5} disabled={isDisabled} onPress={onPress} style={watchButtonStyles.button}>
    {children}
  </Touchable>
);

const TEXT_COLOR = color.background;

export const watchButtonStyles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    width: '94%',
    minHeight: moderateScale(56),
    paddingVertical: moderateScale(6),
    paddingHorizontal: moderateScale(14),
    borderRadius: moderateScale(6),
    overflow: 'hidden',
    backgroundColor: color.accent,
  },
  /** Reserves the space of a button that hasn't loaded yet. */
  placeholder: { width: '94%', height: moderateScale(56), borderRadius: moderateScale(6) },
  lines: { flex: 1 },
  label: { color: TEXT_COLOR, fontSize: moderateScale(16) },
  name: { color: TEXT_COLOR, fontSize: moderateScale(14) },
  caption: { color: TEXT_COLOR, fontSize: moderateScale(12) },
  smallText: { color: TEXT_COLOR, fontSize: moderateScale(10) },
  divider: {
    width: 1,
    height: moderateScale(28),
    marginHorizontal: moderateScale(12),
    backgroundColor: withOpacity(color.background, 0.33),
  },
});
