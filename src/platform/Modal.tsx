import { Modal as BareModal, StyleSheet, View, type ModalProps, type ViewProps } from 'react-native';

const keepTaps = {
  onClick: (event: { stopPropagation(): void }) => event.stopPropagation(),
} as ViewProps;

/**
 * A layer over the whole app. React passes a tap on it on to the card that it was opened from, as if the card had
 * been tapped. Phones stop that themselves.
 */
export function Modal({ children, ...layer }: ModalProps) {
  // While it fades away, the browser's version would still take the back key from the page that a press on it has opened.
  if (layer.visible === false) return null;
  return (
    <BareModal {...layer}>
      <View {...keepTaps} style={styles.page}>
        {children}
      </View>
    </BareModal>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });
