import type { ReactNode } from 'react';
import { Pressable, StyleSheet } from 'react-native';
import { Modal } from '@/platform/Modal';
import { ignoreAccidentalTaps } from '@/utils/lastPress';
import { useCloseOnLink } from '@/utils/linkArrival';

type FadeModalProps = { modalVisible: boolean; handleClose?: () => void; children?: ReactNode };

/** A modal that fades in over the app. A tap beside its buttons closes it, but the phone's back key doesn't. */
export function FadeModal({ modalVisible, handleClose, children }: FadeModalProps) {
  useCloseOnLink(modalVisible ? handleClose : undefined);
  return (
    <Modal
      transparent
      statusBarTranslucent
      visible={modalVisible}
      animationType="fade"
      onRequestClose={() => {}}
    >
      <Pressable accessible={false} onPress={ignoreAccidentalTaps(handleClose)} style={styles.layer}>
        {children}
      </Pressable>
    </Modal>
  );
}

const styles = StyleSheet.create({ layer: { flex: 1 } });
