import { StyleSheet } from 'react-native';
import { GradientView } from '@/components/ui/picture/GradientView';
import { color, faded } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { PickerFooterButton } from './PickerFooterButton';

type PickerFooterProps = {
  handleNext?: () => void;
  route: { name: string };
  /** The name by which the settings open the picker. */
  routeName: string;
  /** Nothing is chosen. */
  skip?: boolean;
  text?: string;
};

/** The end of the list stays clear of the footer by this much. */
export const ROOM_FOR_FOOTER = moderateScale(140);

/** Confirms the choice, whatever the button says. It lies over the end of the list. */
export function PickerFooter({
  handleNext,
  route,
  routeName,
  skip = false,
  text = 'Proceed',
}: PickerFooterProps) {
  const isSettings = route.name === routeName;
  return (
    <GradientView colors={FADE} style={styles.band}>
      <PickerFooterButton
        text={isSettings ? 'Done' : skip ? 'Skip' : text}
        icon={!isSettings}
        onPress={() => handleNext?.()}
        buttonStyle={styles.button}
      />
    </GradientView>
  );
}

const FADE = [faded(color.background, 0), faded(color.background, 0.95)] as const;

const styles = StyleSheet.create({
  band: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: '20%',
    alignItems: 'center',
    justifyContent: 'flex-end',
    paddingBottom: moderateScale(30),
    // The options below can be seen through it, and pressed.
    pointerEvents: 'box-none',
  },
  button: { minWidth: moderateScale(236) },
});
