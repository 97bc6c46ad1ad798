import { readAssetAsDataUrl } from '@/platform/assetAsDataUrl';
import { share } from '@/platform/share';
import { IMAGES } from '@/theme/images';
import { trackLatestPress } from '@/utils/lastPress';
import { getPlansLink } from './list/planLink';

/** Opens the share sheet with a link to all plans, or to the one with this code. */
export async function sharePlans(message: string, planCode = ''): Promise<void> {
  const isLatestPress = trackLatestPress();
  const imageUrl = await readAssetAsDataUrl(IMAGES.subscriptionsShare);
  // The user may have opened something else while the image loaded.
  if (!isLatestPress()) return;
  await share({
    title: 'Share',
    subject: 'Strimzo Subscription',
    message: `${message}\n${getPlansLink()}${planCode}`,
    url: imageUrl,
    type: 'image/png',
  });
}
