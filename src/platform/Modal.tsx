import { Modal as BareModal, StyleSheet, View, type ModalProps, type ViewProps } from 'react-native';

const stopTapPropagation = {
  onClick: (event: { stopPropagation(): void }) => event.stopPropagation(),
} as ViewProps;

/**
 * A modal over the whole app. React bubbles taps inside it to the card that opened it, as if the card had been tapped.
 * Phones prevent that themselves.
 */
export function Modal({ children, ...layer }: ModalProps) {
  // While it fades out, the web version would still take the back key from a page that was opened from it.
  if (layer.visible === false) return null;
  return (
    <BareModal {...layer}>
      <View {...stopTapPropagation} style={styles.page}>
        {children}
      </View>
    </BareModal>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });
