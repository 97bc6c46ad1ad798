import type { PlaybackSource, WhereToWatchEntry } from '@/constants/records';
import { config } from '@/platform/config';
import { canOpenLink, openLink } from '@/platform/links';
import { platformName } from '@/platform/platformName';
import { storage } from '@/platform/storage';
import { storeTexts } from '@/store/storeTexts';
import { noteCaught, otherwise } from '@/utils/caught';
import { showErrorMessage } from '@/utils/flashMessages';
import { knownService } from '@/utils/knownServices';

// Some services stream better in their own app, which a banner recommends until it is dismissed.

const WAS_DISMISSED = 'widgetPromoteBaneerDissmiss';
const DISMISSED_FOR = 'widgetPromoteBaneerDissmissArr';

const nameOf = (showing?: WhereToWatchEntry | null) => showing?.provider?.name?.toLowerCase() ?? '';

const storeSettingOf = (showing?: WhereToWatchEntry | null) => knownService(nameOf(showing))?.storePage;

export const hasOwnApp = (showing?: WhereToWatchEntry | null): boolean => !!storeSettingOf(showing);

async function dismissedServices(): Promise<string[]> {
  try {
    const names = JSON.parse((await storage.get(DISMISSED_FOR)) ?? '[]');
    return Array.isArray(names) ? names : [];
  } catch (error) {
    noteCaught(error);
    return [];
  }
}

/** Without a list of services, a dismissal counts for all of them. */
export async function isPartnerAppDismissed(showing: WhereToWatchEntry): Promise<boolean> {
  const wasDismissed = await storage.get(WAS_DISMISSED).catch(otherwise(null));
  if (wasDismissed !== 'true') return false;
  const names = await dismissedServices();
  return names.length === 0 || names.includes(nameOf(showing));
}

export async function dismissPartnerApp(showing: WhereToWatchEntry): Promise<void> {
  const names = [...(await dismissedServices()), nameOf(showing)];
  await storeTexts([
    [DISMISSED_FOR, JSON.stringify(names)],
    [WAS_DISMISSED, 'true'],
  ]);
}

/** Opens the app's store page. Returns false if the phone already has the app. */
export async function getPartnerApp(
  showing: WhereToWatchEntry,
  links?: PlaybackSource[] | null,
): Promise<boolean> {
  const [app] = links ?? [];
  try {
    if (app?.playback_url && (await canOpenLink(app.playback_url))) return false;
    const setting = storeSettingOf(showing);
    const storePage = platformName() === 'ios' ? app?.appStoreLink : setting && config[setting];
    if (storePage) await openLink(storePage);
  } catch (error) {
    noteCaught(error);
    showErrorMessage('Unable to Open the link');
  }
  return true;
}
