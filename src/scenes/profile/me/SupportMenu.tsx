import { analyticsTracker } from '@/analytics/analyticsTracker';
import { shareApp } from '@/components/title/options/sharing';
import { openInAppBrowser } from '@/components/ui/openInAppBrowser';
import { useContextStore } from '@/context-store/StoreProvider';
import type { SupportPagesRecord } from '@/context-store/types';
import { IMAGES } from '@/theme/images';
import { UI_TEXT } from '@/theme/uiText';
import { MenuSection } from './MenuSection';
import { rateApp } from './rateApp';

const NO_PAGES: SupportPagesRecord = {};

/** Without the addresses of help, the rows that need them do nothing. */
export function SupportMenu({ onShareFeedback }: { onShareFeedback: () => void }) {
  const pages = useContextStore((state) => state.supportPages?.data ?? NO_PAGES);
  const hasPages = Object.keys(pages).length > 0;
  const open = (page: string) => () => {
    if (hasPages) void openInAppBrowser(pages[page]);
  };
  function shareAppLinks(): void {
    if (!hasPages) return;
    shareApp(pages.SHARE_APPSTORE, pages.SHARE_PLAYSTORE);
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
