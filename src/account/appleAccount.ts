import { showAlert } from '@/platform/alert';
import { openLink } from '@/platform/links';

// Only the user can cancel an App Store subscription. Plans don't say where they were bought, so the app also suggests
// this to users who may have paid elsewhere.

export const openAppleAccount = () => void openLink('https://apps.apple.com/account/subscriptions');

export const suggestOpeningAppleAccount = (message: string) =>
  showAlert({
    title: 'One more step',
    message,
    buttons: [
      { text: 'Not Now', style: 'cancel' },
      { text: 'Open Apple Account', onPress: openAppleAccount },
    ],
  });
