import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View, type ImageSourcePropType } from 'react-native';
import { AppButton } from '@/components/ui/button/AppButton';
import { CircularProgressRing } from '@/components/ui/CircularProgressRing';
import { Text } from '@/components/ui/text/Text';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { useCountdown } from '@/utils/useCountdown';

const COUNTDOWN_SECONDS = 10;

type ProceedButtonProps = {
  /** Shows a countdown of ten seconds, after which the page continues automatically. */
  hasCountdown: boolean;
  /** Called with the seconds left, for analytics. This is 0 during the first second, and if there is no countdown. */
  onPress: (secondsLeft: number) => void;
  onCountdownEnd: () => void;
  ringSize: number;
  ringThickness: number;
  arrow?: ImageSourcePropType;
};

export const ProceedButton = ({ hasCountdown, ...button }: ProceedButtonProps) =>
  hasCountdown ? (
    <CountdownButton {...button} />
  ) : (
    <AppButton {...getButtonProps(button.arrow)} onClick={() => button.onPress(0)} />
  );

function CountdownButton({
  onPress,
  onCountdownEnd,
  ringSize,
  ringThickness,
  arrow,
}: Omit<ProceedButtonProps, 'hasCountdown'>) {
  const [secondsLeft] = useCountdown(COUNTDOWN_SECONDS);
  const handleCountdownEnd = useEffectEvent(onCountdownEnd);
  useEffect(() => {
    if (secondsLeft === 0) handleCountdownEnd();
  }, [secondsLeft]);

  return (
    <AppButton
      {...getButtonProps(arrow)}
      onClick={() => onPress(secondsLeft === COUNTDOWN_SECONDS ? 0 : secondsLeft)}
    >
      <View style={[styles.ring, { left: (BUTTON_HEIGHT - ringSize) / 2 }]}>
        <View style={styles.startAtTop}>
          <CircularProgressRing
            size={ringSize}
            width={ringThickness}
            progress={(100 / COUNTDOWN_SECONDS) * (COUNTDOWN_SECONDS - secondsLeft)}
            color={color.white}
            backgroundColor="#C22A56"
          />
        </View>
        <View style={styles.centre}>
          <Text text={secondsLeft} fontStyle="semiBold" style={styles.seconds} />
        </View>
      </View>
    </AppButton>
  );
}

const getButtonProps = (arrow?: ImageSourcePropType) => ({
  text: 'Proceed',
  icon: true,
  rightIconSource: arrow,
  buttonStyle: styles.button,
});

const BUTTON_HEIGHT = moderateScale(55);

const styles = StyleSheet.create({
  button: {
    width: moderateScale(236),
    height: BUTTON_HEIGHT,
    borderRadius: BUTTON_HEIGHT / 2,
    backgroundColor: color.highlight,
  },
  ring: { position: 'absolute' },
  startAtTop: { transform: [{ rotate: '-90deg' }] },
  centre: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  seconds: { color: color.white, fontSize: moderateScale(14) },
});
