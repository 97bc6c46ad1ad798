import { supportPages } from '@/account/supportPages';
import { openInAppBrowser } from '@/components/ui/openInAppBrowser';

type SupportPage =
  'FAQ' | 'ABOUT_US' | 'PRIVACY_POLICY' | 'TERMS_OF_USE' | 'SUBSCRIBER_AGREEMENT' | 'CONTACT_US';

/** Opens a text of ours about the app or its rules. */
export async function openSupportPage(page: SupportPage): Promise<void> {
  await openInAppBrowser((await supportPages())[page]);
}
