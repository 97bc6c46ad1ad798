import { StyleSheet } from 'react-native';
import { AppButton } from '@/components/ui/button/AppButton';
import { GradientView } from '@/components/ui/image/GradientView';
import { color, withOpacity } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';

type PickerFooterProps = {
  text: string;
  /** Whether to show the forward arrow. */
  icon: boolean;
  onPress?: () => void;
};

/** The space below the last option, so that the footer doesn't cover it. */
export const FOOTER_SPACE = moderateScale(140);

/** A button that floats over the end of the list. It confirms the selection, even if its text is "Skip". */
export const PickerFooter = ({ text, icon, onPress }: PickerFooterProps) => (
  <GradientView colors={FADE} style={styles.footer}>
    <AppButton
      text={text}
      icon={icon}
      onClick={() => onPress?.()}
      buttonStyle={styles.button}
      textStyle={styles.label}
    />
  </GradientView>
);

const FADE = [withOpacity(color.background, 0), withOpacity(color.background, 0.95)] as const;

const styles = StyleSheet.create({
  footer: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: '20%',
    alignItems: 'center',
    justifyContent: 'flex-end',
    paddingBottom: moderateScale(30),
    // Lets users tap the options behind the gradient.
    pointerEvents: 'box-none',
  },
  button: {
    minWidth: moderateScale(236),
    height: moderateScale(55),
    borderRadius: moderateScale(28),
    backgroundColor: color.highlight,
  },
  label: { color: color.white, fontSize: moderateScale(18), textAlign: 'center' },
});
