import { Modal as BareModal, type ModalProps } from 'react-native';

/** iPhones rotate to portrait for a modal that doesn't declare support for landscape. */
const ALL_ORIENTATIONS: ModalProps['supportedOrientations'] = ['portrait', 'landscape'];

export const Modal = (props: ModalProps) => <BareModal supportedOrientations={ALL_ORIENTATIONS} {...props} />;
