import { analyticsTracker } from '@/analytics/analyticsTracker';
import { shareApp } from '@/components/title/sharing';
import { openInAppBrowser } from '@/components/ui/openInAppBrowser';
import { IMAGES } from '@/theme/images';
import { UI_TEXT } from '@/theme/uiText';
import { MenuSection } from './MenuSection';
import { rateApp } from './rateApp';
import type { SupportPagesRecord } from './useSupportLinks';

type SupportMenuProps = {
  /** Absent when they could not be had: what needs them does nothing. */
  links?: SupportPagesRecord;
  onShareFeedback: () => void;
};

export function SupportMenu({ links, onShareFeedback }: SupportMenuProps) {
  const open = (page: string) => () => {
    if (links) void openInAppBrowser(links[page]);
  };
  function shareAppLinks(): void {
    if (!links) return;
    shareApp(links.SHARE_APPSTORE, links.SHARE_PLAYSTORE);
    analyticsTracker.track('share_app', { eventAction: 'settings' });
  }

  return (
    <MenuSection
      title={UI_TEXT.support}
      rows={[
        { title: 'FAQs', icon: IMAGES.faqIcon, onPress: open('FAQ') },
        { title: 'About Us', icon: IMAGES.AboutUsIcon, onPress: open('ABOUT_US') },
        { title: 'Rate App', icon: IMAGES.rateapp_icon, onPress: () => void rateApp() },
        { title: 'Share App', icon: IMAGES.share_app_icon, onPress: shareAppLinks },
        { title: 'Share Feedback', icon: IMAGES.shareFeedback, onPress: onShareFeedback },
        { title: 'Privacy Policy', icon: IMAGES.privacryPolicy, onPress: open('PRIVACY_POLICY') },
        { title: 'Terms of use', icon: IMAGES.termsof_icon, onPress: open('TERMS_OF_USE') },
        { title: 'Subscriber Agreement', icon: IMAGES.termsof_icon, onPress: open('SUBSCRIBER_AGREEMENT') },
        { title: 'Contact Us', icon: IMAGES.contact, onPress: open('CONTACT_US') },
      ]}
    />
  );
}
