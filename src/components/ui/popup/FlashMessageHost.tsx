import { useEffect, useRef, useState } from 'react';
import { AccessibilityInfo, Animated, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { onFlashMessage, type FlashMessage, type FlashTone } from '@/utils/flashMessages';
import { Touchable } from '../button/Touchable';
import { AppText } from '../text/AppText';

const SHOWN_FOR = 2500;
const MOVES_FOR = 220;

const TONE_COLORS: Record<FlashTone, string> = {
  success: '#12804A',
  danger: '#C3172D',
  warning: '#A85B00',
  info: '#4A2C9B',
};

/** Draws the banners of src/utils/flashMessages.ts over the app. The root mounts it once. */
export function FlashMessageHost() {
  const [message, setMessage] = useState<FlashMessage>();
  const presence = useRef(new Animated.Value(0)).current;
  const { top } = useSafeAreaInsets();

  useEffect(() => onFlashMessage(setMessage), []);

  useEffect(() => {
    if (!message) return;
    // Browsers read out an alert that appears. Phones have to be told.
    AccessibilityInfo.announceForAccessibility(message.message);
    const move = (toValue: number) =>
      Animated.timing(presence, { toValue, duration: MOVES_FOR, useNativeDriver: false });
    move(1).start();
    // The next one can have come without being drawn yet.
    const takeAway = () => setMessage((newest) => (newest === message ? undefined : newest));
    const timer = setTimeout(() => move(0).start(({ finished }) => finished && takeAway()), SHOWN_FOR);
    return () => clearTimeout(timer);
  }, [message, presence]);

  if (!message) return null;
  const translateY = presence.interpolate({ inputRange: [0, 1], outputRange: [-40, 0] });
  return (
    <Animated.View style={[styles.layer, { opacity: presence, transform: [{ translateY }] }]}>
      <Touchable onPress={() => setMessage(undefined)}>
        <View
          accessibilityRole="alert"
          style={[styles.banner, { paddingTop: 30 + top, backgroundColor: TONE_COLORS[message.type] }]}
        >
          <AppText text={message.message} fontStyle="medium" style={styles.text} />
        </View>
      </Touchable>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  layer: { position: 'absolute', top: 0, left: 0, right: 0, zIndex: 1000, elevation: 1000 },
  banner: { paddingHorizontal: moderateScale(16), paddingBottom: moderateScale(14) },
  text: { color: color.white, fontSize: moderateScale(14), textAlign: 'center' },
});
