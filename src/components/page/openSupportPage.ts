import { getSupportPageUrls } from '@/account/supportPages';
import { openInAppBrowser } from '@/components/ui/openInAppBrowser';
import { trackLatestPress } from '@/utils/lastPress';

type SupportPage =
  'FAQ' | 'ABOUT_US' | 'PRIVACY_POLICY' | 'TERMS_OF_USE' | 'SUBSCRIBER_AGREEMENT' | 'CONTACT_US';

/** Opens a support page in the in-app browser, unless the user presses something else before it opens. */
export async function openSupportPage(page: SupportPage): Promise<void> {
  const isLatestPress = trackLatestPress();
  const url = (await getSupportPageUrls())[page];
  if (isLatestPress()) await openInAppBrowser(url);
}
