import { useEffect, useState, type ReactNode } from 'react';
import { AccessibilityInfo, StyleSheet, View } from 'react-native';
import { BlurView } from 'expo-blur';
import { Modal } from '@/platform/Modal';
import { logIfBug } from '@/utils/caughtErrors';
import { useCloseOnLink } from '@/utils/linkArrival';
import { PopupFrame, type PopupFrameProps } from './PopupFrame';
import { color } from '@/theme/colors';

type BlurModalProps = Omit<PopupFrameProps, 'look'> & {
  /** As in `PopupFrame`. "bare" centres the content on the screen, without a frame or close button. */
  look?: PopupFrameProps['look'] | 'bare';
  modalVisible: boolean;
  /** Blurs the page behind. */
  isBlur?: boolean;
};

const LIGHT_BLUR = { tint: 'light', intensity: 25 } as const;
const DARK_BLUR = { tint: 'dark', intensity: 10 } as const;

/** The modal around pop-ups. The back key doesn't close it. */
export function BlurModal({ modalVisible, isBlur = false, look, children, ...frame }: BlurModalProps) {
  useCloseOnLink(modalVisible ? frame.handleCloseAction : undefined);
  return (
    <Modal transparent visible={modalVisible} animationType="none" onRequestClose={() => {}}>
      {isBlur && <BlurredPage {...(look === 'options' ? DARK_BLUR : LIGHT_BLUR)} />}
      {look === 'bare' ? (
        <View style={styles.middle}>{children}</View>
      ) : (
        <PopupFrame look={look} {...frame}>
          {children}
        </PopupFrame>
      )}
    </Modal>
  );
}

function BlurredPage(blur: { tint: 'light' | 'dark'; intensity: number }): ReactNode {
  const [isPlain, setPlain] = useState(false);
  useEffect(() => {
    void AccessibilityInfo.isReduceTransparencyEnabled?.().then(setPlain, logIfBug);
  }, []);
  return isPlain ? (
    <View style={[StyleSheet.absoluteFill, styles.plain]} />
  ) : (
    <BlurView {...blur} style={StyleSheet.absoluteFill} />
  );
}

const styles = StyleSheet.create({
  middle: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  plain: { backgroundColor: color.ink },
});
