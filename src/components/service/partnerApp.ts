import type { PlaybackSource, WhereToWatchEntry } from '@/constants/records';
import { config } from '@/platform/config';
import { canOpenLink, openLink } from '@/platform/links';
import { platformName } from '@/platform/platformName';
import { storage } from '@/platform/storage';
import { saveOnDevice } from '@/store/saveOnDevice';
import { logIfBug, fallbackTo } from '@/utils/caughtErrors';
import { showErrorMessage } from '@/utils/flashMessages';
import { findKnownService } from '@/utils/knownServices';

// Some services stream better in their own app, which a banner recommends until it is dismissed.

const WAS_DISMISSED_KEY = 'widgetPromoteBaneerDissmiss';
const DISMISSED_SERVICES_KEY = 'widgetPromoteBaneerDissmissArr';

const getServiceName = (showing?: WhereToWatchEntry | null) => showing?.provider?.name?.toLowerCase() ?? '';

const getStoreUrlSetting = (showing?: WhereToWatchEntry | null) =>
  findKnownService(getServiceName(showing))?.storeUrlSetting;

export const hasOwnApp = (showing?: WhereToWatchEntry | null): boolean => !!getStoreUrlSetting(showing);

async function loadDismissedServices(): Promise<string[]> {
  try {
    const names = JSON.parse((await storage.get(DISMISSED_SERVICES_KEY)) ?? '[]');
    return Array.isArray(names) ? names : [];
  } catch (error) {
    logIfBug(error);
    return [];
  }
}

/** If no list of services is stored, a dismissal applies to all of them. */
export async function isPartnerAppDismissed(showing: WhereToWatchEntry): Promise<boolean> {
  const wasDismissed = await storage.get(WAS_DISMISSED_KEY).catch(fallbackTo(null));
  if (wasDismissed !== 'true') return false;
  const names = await loadDismissedServices();
  return names.length === 0 || names.includes(getServiceName(showing));
}

export async function dismissPartnerApp(showing: WhereToWatchEntry): Promise<void> {
  const names = [...(await loadDismissedServices()), getServiceName(showing)];
  await saveOnDevice([
    [DISMISSED_SERVICES_KEY, JSON.stringify(names)],
    [WAS_DISMISSED_KEY, 'true'],
  ]);
}

/** Opens the app's store page. Returns false if the phone already has the app. */
export async function openPartnerAppStorePage(
  showing: WhereToWatchEntry,
  links?: PlaybackSource[] | null,
): Promise<boolean> {
  const [app] = links ?? [];
  try {
    if (app?.playback_url && (await canOpenLink(app.playback_url))) return false;
    const setting = getStoreUrlSetting(showing);
    const storePage = platformName() === 'ios' ? app?.appStoreLink : setting && config[setting];
    if (storePage) await openLink(storePage);
  } catch (error) {
    logIfBug(error);
    showErrorMessage('Unable to Open the link');
  }
  return true;
}
