import { readAssetAsDataUrl } from '@/platform/assetAsDataUrl';
import { share } from '@/platform/share';
import { IMAGES } from '@/theme/images';
import { trackLatestPress } from '@/utils/lastPress';
import { getPlansLink } from './list/planLink';

/** Shares all plans, or the one with this code. Callers needn't wait, and closing the sheet isn't an error. */
export async function sharePlans(message: string, planCode = ''): Promise<void> {
  const isWanted = trackLatestPress();
  const url = await readAssetAsDataUrl(IMAGES.subscriptionsShare);
  if (!isWanted()) return;
  await share({
    title: 'Share',
    subject: 'Strimzo Subscription',
    message: `${message}\n${getPlansLink()}${planCode}`,
    url,
    type: 'image/png',
  });
}
