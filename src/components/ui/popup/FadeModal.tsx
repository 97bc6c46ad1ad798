import type { ReactNode } from 'react';
import { Pressable, StyleSheet } from 'react-native';
import { Modal } from '@/platform/Modal';
import { ignoreAccidentalTaps } from '@/utils/lastPress';
import { useCloseOnIncomingLink } from '@/utils/incomingLink';

type FadeModalProps = { modalVisible: boolean; handleClose?: () => void; children?: ReactNode };

/**
 * A modal that fades in over the app. With `handleClose`, a tap outside its buttons closes it. The phone's back key
 * doesn't.
 */
export function FadeModal({ modalVisible, handleClose, children }: FadeModalProps) {
  useCloseOnIncomingLink(modalVisible ? handleClose : undefined);
  return (
    <Modal
      transparent
      statusBarTranslucent
      visible={modalVisible}
      animationType="fade"
      onRequestClose={() => {}}
    >
      <Pressable accessible={false} onPress={ignoreAccidentalTaps(handleClose)} style={styles.backdrop}>
        {children}
      </Pressable>
    </Modal>
  );
}

const styles = StyleSheet.create({ backdrop: { flex: 1 } });
