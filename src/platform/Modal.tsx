import { Modal as ReactNativeModal, StyleSheet, View, type ModalProps, type ViewProps } from 'react-native';

const stopPropagationProps = {
  onClick: (event: { stopPropagation(): void }) => event.stopPropagation(),
} as ViewProps;

/** Taps inside the modal don't bubble, because React would pass them to the card that opened it. */
export function Modal({ children, ...props }: ModalProps) {
  // Close immediately. During its closing animation, the modal would still take the back key from the page underneath.
  if (props.visible === false) return null;
  return (
    <ReactNativeModal {...props}>
      <View {...stopPropagationProps} style={styles.content}>
        {children}
      </View>
    </ReactNativeModal>
  );
}

const styles = StyleSheet.create({ content: { flex: 1 } });
