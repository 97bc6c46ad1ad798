import { getSupportPageUrls } from '@/account/supportPages';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { shareApp } from '@/components/title/options/sharing';
import { openSupportPage } from '@/components/page/openSupportPage';
import { IMAGES } from '@/theme/images';
import { UI_TEXT } from '@/theme/uiText';
import { trackLatestPress } from '@/utils/lastPress';
import { SOMETHING_WENT_WRONG, showErrorMessage } from '@/utils/flashMessages';
import { MenuSection } from './MenuSection';
import { rateApp } from './rateApp';

async function shareAppLinks(): Promise<void> {
  const isLatestPress = trackLatestPress();
  const { SHARE_APPSTORE, SHARE_PLAYSTORE } = await getSupportPageUrls();
  if (!isLatestPress()) return;
  if (!SHARE_APPSTORE && !SHARE_PLAYSTORE) return showErrorMessage(SOMETHING_WENT_WRONG);
  shareApp(SHARE_APPSTORE, SHARE_PLAYSTORE);
  analyticsTracker.track('share_app', { eventAction: 'settings' });
}

export function SupportMenu({ onShareFeedback }: { onShareFeedback: () => void }) {
  return (
    <MenuSection
      title={UI_TEXT.support}
      rows={[
        { title: 'FAQs', icon: IMAGES.faqIcon, onPress: () => void openSupportPage('FAQ') },
        { title: 'About Us', icon: IMAGES.AboutUsIcon, onPress: () => void openSupportPage('ABOUT_US') },
        { title: 'Rate App', icon: IMAGES.rateapp_icon, onPress: () => void rateApp() },
        { title: 'Share App', icon: IMAGES.share_app_icon, onPress: () => void shareAppLinks() },
        { title: 'Share Feedback', icon: IMAGES.shareFeedback, onPress: onShareFeedback },
        {
          title: 'Privacy Policy',
          icon: IMAGES.privacryPolicy,
          onPress: () => void openSupportPage('PRIVACY_POLICY'),
        },
        {
          title: 'Terms of use',
          icon: IMAGES.termsof_icon,
          onPress: () => void openSupportPage('TERMS_OF_USE'),
        },
        {
          title: 'Subscriber Agreement',
          icon: IMAGES.termsof_icon,
          onPress: () => void openSupportPage('SUBSCRIBER_AGREEMENT'),
        },
        { title: 'Contact Us', icon: IMAGES.contact, onPress: () => void openSupportPage('CONTACT_US') },
      ]}
    />
  );
}
