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
  /** Counts down ten seconds, and then continues by itself. */
  isCounting: boolean;
  /** Called with the number of seconds left, or with 0 before the first one has passed. */
  onPress: (secondsLeft: number) => void;
  onCountedDown: () => void;
  ringSize: number;
  ringWidth: number;
  arrow?: ImageSourcePropType;
};

export const ProceedButton = ({ isCounting, ...button }: ProceedButtonProps) =>
  isCounting ? (
    <CountdownButton {...button} />
  ) : (
    <AppButton {...getButtonProps(button.arrow)} onClick={() => button.onPress(0)} />
  );

function CountdownButton({
  onPress,
  onCountedDown,
  ringSize,
  ringWidth,
  arrow,
}: Omit<ProceedButtonProps, 'isCounting'>) {
  const [secondsLeft] = useCountdown(COUNTDOWN_SECONDS);
  const goOn = useEffectEvent(onCountedDown);
  useEffect(() => {
    if (secondsLeft === 0) goOn();
  }, [secondsLeft]);

  return (
    <AppButton
      {...getButtonProps(arrow)}
      onClick={() => onPress(secondsLeft === COUNTDOWN_SECONDS ? 0 : secondsLeft)}
    >
      <View style={[styles.ring, { left: (HEIGHT - ringSize) / 2 }]}>
        <View style={styles.fromTheTop}>
          <CircularProgressRing
            size={ringSize}
            width={ringWidth}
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

const HEIGHT = moderateScale(55);

const styles = StyleSheet.create({
  button: {
    width: moderateScale(236),
    height: HEIGHT,
    borderRadius: HEIGHT / 2,
    backgroundColor: color.pink,
  },
  ring: { position: 'absolute' },
  fromTheTop: { transform: [{ rotate: '-90deg' }] },
  centre: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  seconds: { color: color.white, fontSize: moderateScale(14) },
});
