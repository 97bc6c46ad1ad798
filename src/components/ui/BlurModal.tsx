import { useEffect, useState, type ReactNode } from 'react';
import { AccessibilityInfo, StyleSheet, View } from 'react-native';
import { BlurView } from 'expo-blur';
import { Modal } from '@/platform/Modal';
import { PopupFrame, type PopupFrameProps } from './PopupFrame';

type BlurModalProps = PopupFrameProps & {
  modalVisible?: boolean;
  /** Blurs the page behind. */
  isBlur?: boolean;
  /** The content alone, in the middle of the screen, without frame or close button. */
  forceUpgrade?: boolean;
};

const LIGHT_BLUR = { tint: 'light', intensity: 25 } as const;
const DARK_BLUR = { tint: 'dark', intensity: 10 } as const;

/** The layer of every pop-up. Only its owner closes it: the back key does not. */
export function BlurModal({
  modalVisible = false,
  isBlur = false,
  forceUpgrade = false,
  children,
  ...frame
}: BlurModalProps) {
  return (
    <Modal transparent visible={modalVisible} animationType="none" onRequestClose={() => {}}>
      {isBlur && <BlurredPage {...(frame.ellipsis ? DARK_BLUR : LIGHT_BLUR)} />}
      {forceUpgrade ? (
        <View style={styles.middle}>{children}</View>
      ) : (
        <PopupFrame {...frame}>{children}</PopupFrame>
      )}
    </Modal>
  );
}

function BlurredPage(blur: { tint: 'light' | 'dark'; intensity: number }): ReactNode {
  const [isPlain, setPlain] = useState(false);
  useEffect(() => {
    void AccessibilityInfo.isReduceTransparencyEnabled?.().then(setPlain, () => {});
  }, []);
  return isPlain ? (
    <View style={[StyleSheet.absoluteFill, styles.plain]} />
  ) : (
    <BlurView {...blur} style={StyleSheet.absoluteFill} />
  );
}

const styles = StyleSheet.create({
  middle: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  plain: { backgroundColor: '#000000' },
});
