import { Modal as BareModal, type ModalProps } from 'react-native';

/** An iPhone turns upright for a layer that does not say that it can lie on its side. */
const BOTH_WAYS: ModalProps['supportedOrientations'] = ['portrait', 'landscape'];

export const Modal = (props: ModalProps) => <BareModal supportedOrientations={BOTH_WAYS} {...props} />;
