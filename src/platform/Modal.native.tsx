import { Modal as ReactNativeModal, type ModalProps } from 'react-native';

/** iPhones rotate to portrait for modals that don't declare support for landscape. */
const ALL_ORIENTATIONS: ModalProps['supportedOrientations'] = ['portrait', 'landscape'];

export const Modal = (props: ModalProps) => (
  <ReactNativeModal supportedOrientations={ALL_ORIENTATIONS} {...props} />
);
