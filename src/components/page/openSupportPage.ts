import { getSupportPageUrls } from '@/account/supportPages';
import { openInAppBrowser } from '@/components/ui/openInAppBrowser';
import { trackLatestPress } from '@/utils/lastPress';

type SupportPage =
  'FAQ' | 'ABOUT_US' | 'PRIVACY_POLICY' | 'TERMS_OF_USE' | 'SUBSCRIBER_AGREEMENT' | 'CONTACT_US';

/** Opens one of our pages about the app or its rules. */
export async function openSupportPage(page: SupportPage): Promise<void> {
  const isLatestPress = trackLatestPress();
  const url = (await getSupportPageUrls())[page];
  if (isLatestPress()) await openInAppBrowser(url);
}
