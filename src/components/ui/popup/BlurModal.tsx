import { useEffect, useState, type ReactNode } from 'react';
import { AccessibilityInfo, StyleSheet, View } from 'react-native';
import { BlurView } from 'expo-blur';
import { Modal } from '@/platform/Modal';
import { logIfBug } from '@/utils/caughtErrors';
import { useCloseOnIncomingLink } from '@/utils/incomingLink';
import { PopupFrame, type PopupFrameProps } from './PopupFrame';
import { color } from '@/theme/colors';

type BlurModalProps = Omit<PopupFrameProps, 'variant'> & {
  /** As in `PopupFrame`. "bare" centres the content on the screen, without a frame or close button. */
  variant?: PopupFrameProps['variant'] | 'bare';
  modalVisible: boolean;
  /** Blurs the page behind the modal, or hides it if the user has reduced transparency on the phone. */
  isBlur?: boolean;
};

const LIGHT_BLUR = { tint: 'light', intensity: 25 } as const;
const DARK_BLUR = { tint: 'dark', intensity: 10 } as const;

/** A modal for pop-ups, in a `PopupFrame` unless the variant is "bare". The phone's back key doesn't close it. */
export function BlurModal({
  modalVisible,
  isBlur = false,
  variant,
  children,
  ...frameProps
}: BlurModalProps) {
  useCloseOnIncomingLink(modalVisible ? frameProps.handleCloseAction : undefined);
  return (
    <Modal transparent visible={modalVisible} animationType="none" onRequestClose={() => {}}>
      {isBlur && <BlurBackdrop {...(variant === 'options' ? DARK_BLUR : LIGHT_BLUR)} />}
      {variant === 'bare' ? (
        <View style={styles.centred}>{children}</View>
      ) : (
        <PopupFrame variant={variant} {...frameProps}>
          {children}
        </PopupFrame>
      )}
    </Modal>
  );
}

function BlurBackdrop(blurProps: { tint: 'light' | 'dark'; intensity: number }): ReactNode {
  const [isTransparencyReduced, setIsTransparencyReduced] = useState(false);
  useEffect(() => {
    void AccessibilityInfo.isReduceTransparencyEnabled?.().then(setIsTransparencyReduced, logIfBug);
  }, []);
  return isTransparencyReduced ? (
    <View style={[StyleSheet.absoluteFill, styles.opaque]} />
  ) : (
    <BlurView {...blurProps} style={StyleSheet.absoluteFill} />
  );
}

const styles = StyleSheet.create({
  centred: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  opaque: { backgroundColor: color.black },
});
