import { useEffect, useEffectEvent, useMemo, useRef, useState, type ReactNode } from 'react';
import {
  Animated,
  PanResponder,
  Pressable,
  StyleSheet,
  View,
  type StyleProp,
  type ViewStyle,
} from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Modal } from '@/platform/Modal';
import { color, withOpacity } from '@/theme/colors';
import { moderateScale, Scale } from '@/theme/scale';
import { ignoreAccidentalTaps } from '@/utils/lastPress';
import { useCloseOnIncomingLink } from '@/utils/incomingLink';

type BottomSheetProps = {
  isOpen: boolean;
  /** Called when the user drags the sheet down, taps outside it or presses back, and when a link opens a page. */
  onClose: () => void;
  /** Called once the sheet has left the screen. */
  onHidden?: () => void;
  /** If not set, the sheet is as tall as its content. */
  height?: number;
  isDraggable?: boolean;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
};

const CLOSED_OFFSET = Scale.screenHeight;
const MIN_CLOSE_DISTANCE = moderateScale(90);
/** Points per millisecond. */
const MIN_CLOSE_VELOCITY = 0.7;

export function BottomSheet({ onHidden, ...sheetProps }: BottomSheetProps) {
  const [isMounted, setIsMounted] = useState(sheetProps.isOpen);
  if (sheetProps.isOpen && !isMounted) setIsMounted(true);
  const notifyHidden = useEffectEvent(() => onHidden?.());
  const wasMounted = useRef(false);
  useEffect(() => {
    // Wait until the modal has closed, because iOS would also close anything that opens on top of it.
    if (wasMounted.current && !isMounted) notifyHidden();
    wasMounted.current = isMounted;
  }, [isMounted]);
  return isMounted && <SheetModal {...sheetProps} onHidden={() => setIsMounted(false)} />;
}

function SheetModal({
  isOpen,
  onClose,
  onHidden,
  height,
  isDraggable = true,
  style,
  children,
}: BottomSheetProps) {
  useCloseOnIncomingLink(isOpen ? onClose : undefined);
  const { bottom } = useSafeAreaInsets();
  const [offset] = useState(() => new Animated.Value(CLOSED_OFFSET));
  const callbacks = useRef({ onClose, onHidden });
  useEffect(() => {
    callbacks.current = { onClose, onHidden };
  });

  useEffect(() => {
    if (isOpen) return slideUp(offset);
    Animated.timing(offset, { toValue: CLOSED_OFFSET, duration: 220, useNativeDriver: true }).start(
      ({ finished }) => finished && callbacks.current.onHidden?.(),
    );
  }, [isOpen, offset]);

  const panResponder = useMemo(
    () =>
      PanResponder.create({
        onStartShouldSetPanResponder: () => true,
        onPanResponderMove: (_event, { dy }) => offset.setValue(Math.max(0, dy)),
        onPanResponderRelease: (_event, { dy, vy }) => {
          if (dy > MIN_CLOSE_DISTANCE || vy > MIN_CLOSE_VELOCITY) callbacks.current.onClose();
          else slideUp(offset);
        },
        // Dragging with a mouse also selects text, which would end the gesture.
        onPanResponderTerminationRequest: () => false,
        onPanResponderTerminate: () => slideUp(offset),
      }),
    [offset],
  );

  const backdropOpacity = offset.interpolate({ inputRange: [0, CLOSED_OFFSET], outputRange: [1, 0] });
  return (
    <Modal transparent statusBarTranslucent visible animationType="none" onRequestClose={onClose}>
      <Animated.View style={[StyleSheet.absoluteFill, styles.backdrop, { opacity: backdropOpacity }]}>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel="Close"
          onPress={ignoreAccidentalTaps(onClose)}
          // VoiceOver taps the centre of an element, which the panel covers here.
          onAccessibilityTap={onClose}
          style={styles.backdropButton}
        />
      </Animated.View>
      <View style={styles.page}>
        <Animated.View
          style={[
            styles.panel,
            // The panel extends under the home indicator and Android's navigation buttons, but its content doesn't.
            { height, paddingBottom: bottom, transform: [{ translateY: offset }] },
            style,
          ]}
        >
          {isDraggable && (
            <View {...panResponder.panHandlers} style={[styles.dragArea, dragStyle]}>
              <View style={styles.handle} />
            </View>
          )}
          {children}
        </Animated.View>
      </View>
    </Modal>
  );
}

const slideUp = (offset: Animated.Value) =>
  Animated.spring(offset, {
    toValue: 0,
    damping: 24,
    mass: 0.8,
    stiffness: 220,
    overshootClamping: true,
    useNativeDriver: true,
  }).start();

// Without `touchAction`, browsers would scroll instead of letting the user drag the sheet.
const dragStyle = { touchAction: 'none' } as ViewStyle;

const styles = StyleSheet.create({
  backdrop: { backgroundColor: withOpacity(color.black, 0.6) },
  backdropButton: { flex: 1 },
  page: { flex: 1, justifyContent: 'flex-end', pointerEvents: 'box-none' },
  panel: {
    maxHeight: '92%',
    overflow: 'hidden',
    borderTopLeftRadius: moderateScale(16),
    borderTopRightRadius: moderateScale(16),
    backgroundColor: color.white,
  },
  dragArea: { alignItems: 'center', paddingVertical: moderateScale(12) },
  handle: {
    width: moderateScale(40),
    height: moderateScale(4),
    borderRadius: moderateScale(2),
    backgroundColor: color.sheetLineOnWhite,
  },
});
