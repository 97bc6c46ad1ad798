import { useImperativeHandle, useState, type ReactNode, type Ref } from 'react';
import { Animated, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Image } from '@/platform/Image';
import { Modal } from '@/platform/Modal';
import { color, withOpacity } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale, Scale } from '@/theme/scale';
import { useCloseOnIncomingLink } from '@/utils/incomingLink';
import { Touchable } from '../button/Touchable';

type SpringConfig = { damping: number; mass: number; stiffness: number };

export type SpringSheetHandle = {
  show(): void;
  /** `onHidden` runs when the sheet has left the screen. */
  hide(onHidden?: () => void): void;
};

type SpringSheetProps = {
  ref?: Ref<SpringSheetHandle>;
  springConfig: SpringConfig;
  /** Handles the phone's back key, which otherwise does nothing. */
  onBackKey?: () => void;
  /** Also called when a link opens another page, which the sheet would cover. */
  onPressClose: () => void;
  cardStyle?: StyleProp<ViewStyle>;
  children: ReactNode;
};

/** A white card that springs up over the darkened app, with a close button in the corner of the screen. */
export function SpringSheet({
  ref,
  springConfig,
  onBackKey = () => {},
  onPressClose,
  cardStyle,
  children,
}: SpringSheetProps) {
  const [isOpen, setIsOpen] = useState(false);
  const [visibility] = useState(() => new Animated.Value(0));
  const insets = useSafeAreaInsets();
  useCloseOnIncomingLink(isOpen ? onPressClose : undefined);

  const animateTo = (toValue: number) =>
    Animated.spring(visibility, {
      ...springConfig,
      toValue,
      // Stop at the bottom edge, or the spring continues off screen while the sheet still blocks taps and the back key.
      overshootClamping: toValue === 0,
      useNativeDriver: true,
    });

  useImperativeHandle(ref, () => ({
    show: () => setIsOpen(true),
    hide: (onHidden) =>
      animateTo(0).start(({ finished }) => {
        if (!finished) return;
        setIsOpen(false);
        onHidden?.();
      }),
  }));

  const translateY = visibility.interpolate({ inputRange: [0, 1], outputRange: [Scale.screenHeight, 0] });
  return (
    <Modal
      transparent
      statusBarTranslucent
      visible={isOpen}
      animationType="none"
      onShow={() => animateTo(1).start()}
      onRequestClose={onBackKey}
    >
      <Animated.View style={[StyleSheet.absoluteFill, styles.backdrop, { opacity: visibility }]} />
      <View
        style={[
          styles.column,
          {
            paddingTop: insets.top + moderateScale(8),
            paddingBottom: insets.bottom + moderateScale(16),
          },
        ]}
      >
        <Animated.View style={{ opacity: visibility }}>
          <Touchable
            accessibilityLabel="Close"
            hitSlop={12}
            onPress={onPressClose}
            style={styles.closeButton}
          >
            <Image source={IMAGES.closeIcon_black} tintColor={color.white} style={styles.closeIcon} />
          </Touchable>
        </Animated.View>
        <Animated.View style={[styles.card, cardStyle, { opacity: visibility, transform: [{ translateY }] }]}>
          {children}
        </Animated.View>
      </View>
    </Modal>
  );
}

const styles = StyleSheet.create({
  backdrop: { backgroundColor: withOpacity(color.black, 0.85) },
  column: { flex: 1, justifyContent: 'space-between', paddingHorizontal: moderateScale(12) },
  closeButton: { alignSelf: 'flex-end', justifyContent: 'center', height: moderateScale(45) },
  closeIcon: { width: moderateScale(18), height: moderateScale(18) },
  card: {
    maxHeight: Scale.screenHeight / 2,
    padding: moderateScale(12),
    borderRadius: moderateScale(8),
    backgroundColor: color.white,
  },
});
