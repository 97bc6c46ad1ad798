import { Modal as ReactNativeModal, StyleSheet, View, type ModalProps, type ViewProps } from 'react-native';

const stopTapPropagation = {
  onClick: (event: { stopPropagation(): void }) => event.stopPropagation(),
} as ViewProps;

/**
 * A modal over the whole app. It stops taps inside it: in browsers, React would bubble them to the card that opened the
 * modal, as if the user had tapped that card.
 */
export function Modal({ children, ...props }: ModalProps) {
  // Close immediately. During its closing animation, the modal would still take the back key from the page underneath.
  if (props.visible === false) return null;
  return (
    <ReactNativeModal {...props}>
      <View {...stopTapPropagation} style={styles.content}>
        {children}
      </View>
    </ReactNativeModal>
  );
}

const styles = StyleSheet.create({ content: { flex: 1 } });
