import type { ReactNode } from 'react';
import { Pressable, StyleSheet } from 'react-native';
import { Modal } from '@/platform/Modal';
import { whenMeant } from '@/utils/lastPress';
import { useClosedByLinks } from '@/utils/linkArrival';

type FadeModalProps = { modalVisible: boolean; handleClose?: () => void; children?: ReactNode };

/** A modal that fades in over the app. Taps that nothing on it handles close it, but the phone's back key doesn't. */
export function FadeModal({ modalVisible, handleClose, children }: FadeModalProps) {
  useClosedByLinks(modalVisible ? handleClose : undefined);
  return (
    <Modal
      transparent
      statusBarTranslucent
      visible={modalVisible}
      animationType="fade"
      onRequestClose={() => {}}
    >
      <Pressable accessible={false} onPress={whenMeant(handleClose)} style={styles.layer}>
        {children}
      </Pressable>
    </Modal>
  );
}

const styles = StyleSheet.create({ layer: { flex: 1 } });
