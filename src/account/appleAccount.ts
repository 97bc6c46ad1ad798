import { showAlert } from '@/platform/alert';
import { openLink } from '@/platform/links';

// Only the person can end a subscription of the App Store. A plan does not say where it was bought.

export const openAppleAccount = () => void openLink('https://apps.apple.com/account/subscriptions');

export const offerAppleAccount = (message: string) =>
  showAlert({
    title: 'One more step',
    message,
    buttons: [
      { text: 'Not Now', style: 'cancel' },
      { text: 'Open Apple Account', onPress: openAppleAccount },
    ],
  });
