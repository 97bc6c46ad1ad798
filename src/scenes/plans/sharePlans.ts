import { assetAsDataUrl } from '@/platform/assetAsDataUrl';
import { share } from '@/platform/share';
import { IMAGES } from '@/theme/images';
import { notePress } from '@/utils/lastPress';
import { plansLink } from './list/planLink';

/** Shares all plans, or the one with this code. Callers needn't wait, and closing the sheet isn't an error. */
export async function sharePlans(message: string, planCode = ''): Promise<void> {
  const isWanted = notePress();
  const url = await assetAsDataUrl(IMAGES.subscriptionsShare);
  if (!isWanted()) return;
  await share({
    title: 'Share',
    subject: 'Strimzo Subscription',
    message: `${message}\n${plansLink()}${planCode}`,
    url,
    type: 'image/png',
  });
}
