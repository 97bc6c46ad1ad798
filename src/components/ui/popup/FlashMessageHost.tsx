import { useEffect, useRef, useState } from 'react';
import { AccessibilityInfo, Animated, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import {
  onFlashMessage,
  getMessageDuration,
  MIN_MESSAGE_DURATION,
  type FlashMessage,
  type FlashMessageType,
} from '@/utils/flashMessages';
import { CloseButton } from '../button/CloseButton';
import { Touchable } from '../button/Touchable';
import { AppText } from '../text/AppText';

const ANIMATION_DURATION = 220;

const MESSAGE_COLORS: Record<FlashMessageType, string> = {
  success: '#12804A',
  danger: '#C3172D',
  warning: '#A85B00',
  info: '#4A2C9B',
};

const waitsForTap = (message: FlashMessage) => getMessageDuration(message) === Infinity;

/** Shows the messages from `src/utils/flashMessages.ts` over the app. Mounted once, at the root. */
export function FlashMessageHost() {
  /** Only the last message is visible. Earlier ones that wait for a tap reappear after it. */
  const [messages, setMessages] = useState<FlashMessage[]>([]);
  const message = messages.at(-1);
  const visibility = useRef(new Animated.Value(0)).current;
  const { top } = useSafeAreaInsets();

  useEffect(
    () =>
      onFlashMessage((newMessage) => {
        // Browsers announce new alerts by themselves, but phones don't.
        AccessibilityInfo.announceForAccessibility(newMessage.message);
        const shouldKeep = (previous: FlashMessage) =>
          waitsForTap(previous) && previous.message !== newMessage.message;
        setMessages((current) => [...current.filter(shouldKeep), newMessage]);
      }),
    [],
  );
  const removeMessage = (removed: FlashMessage) =>
    setMessages((current) => current.filter((other) => other !== removed));

  useEffect(() => {
    if (!message) return;
    const fadeTo = (toValue: number) =>
      Animated.timing(visibility, { toValue, duration: ANIMATION_DURATION, useNativeDriver: false });
    fadeTo(1).start();
    if (waitsForTap(message)) return;
    const hide = () => fadeTo(0).start(({ finished }) => finished && removeMessage(message));
    const timer = setTimeout(hide, getMessageDuration(message));
    return () => clearTimeout(timer);
  }, [message, visibility]);

  if (!message) return null;
  const translateY = visibility.interpolate({ inputRange: [0, 1], outputRange: [-40, 0] });
  // A message that stays this long gets a close button, because it covers the page's back button.
  const hasCloseButton = getMessageDuration(message) > 2 * MIN_MESSAGE_DURATION;
  const close = () => removeMessage(message);
  return (
    <Animated.View style={[styles.container, { opacity: visibility, transform: [{ translateY }] }]}>
      <Touchable isExtraTouchArea={hasCloseButton} onPress={close}>
        <View
          style={[styles.banner, { paddingTop: 30 + top, backgroundColor: MESSAGE_COLORS[message.type] }]}
        >
          <AppText
            text={message.message}
            fontStyle="medium"
            style={styles.text}
            textProps={{ accessibilityRole: 'alert' }}
          />
          {hasCloseButton && <CloseButton onPress={close} />}
        </View>
      </Touchable>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  container: { position: 'absolute', top: 0, left: 0, right: 0, zIndex: 1000, elevation: 1000 },
  banner: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: moderateScale(16),
    paddingHorizontal: moderateScale(16),
    paddingBottom: moderateScale(14),
  },
  text: { flex: 1, color: color.white, fontSize: moderateScale(14), textAlign: 'center' },
});
