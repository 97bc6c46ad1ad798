import * as Messaging from '@react-native-firebase/messaging';

const { AUTHORIZED, PROVISIONAL } = Messaging.AuthorizationStatus;

export const requestPermission = (): Promise<boolean> =>
  Promise.resolve()
    .then(() => Messaging.requestPermission(Messaging.getMessaging()))
    .then((answer) => answer === AUTHORIZED || answer === PROVISIONAL)
    .catch(() => false);

export const token = (): Promise<string> =>
  Promise.resolve()
    .then(() => Messaging.getToken(Messaging.getMessaging()))
    .catch(() => '');
