import { showAlert } from '@/platform/alert';
import { openLink } from '@/platform/links';

// The app can't cancel an App Store subscription, so it suggests that users do so in their Apple account. Plans don't
// say where they were bought, so users who paid elsewhere may also see this suggestion.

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
