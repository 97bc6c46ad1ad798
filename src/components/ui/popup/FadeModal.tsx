import type { ReactNode } from 'react';
import { Pressable, StyleSheet } from 'react-native';
import { Modal } from '@/platform/Modal';
import { whenMeant } from '@/utils/lastPress';
import { useClosedByLinks } from '@/utils/linkArrival';

type FadeModalProps = { modalVisible: boolean; handleClose?: () => void; children?: ReactNode };

/** A layer that fades in over the app. A tap that nothing on it takes closes it; the phone's back key does not. */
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
