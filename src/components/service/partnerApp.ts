import type { PlaybackSource, WhereToWatchEntry } from '@/constants/records';
import { config } from '@/platform/config';
import { canOpenLink, openLink } from '@/platform/links';
import { platformName } from '@/platform/platformName';
import { storage } from '@/platform/storage';
import { saveOnDevice } from '@/store/saveOnDevice';
import { logIfBug, fallbackTo } from '@/utils/caughtErrors';
import { showErrorMessage } from '@/utils/flashMessages';
import { findKnownService } from '@/utils/knownServices';

// Some partners stream better in their own app, which a banner recommends until the user dismisses it.

const BANNER_DISMISSED_KEY = 'widgetPromoteBaneerDissmiss';
const DISMISSED_SERVICES_KEY = 'widgetPromoteBaneerDissmissArr';

const getLowerCaseName = (watchOption?: WhereToWatchEntry | null) =>
  watchOption?.provider?.name?.toLowerCase() ?? '';

const getStoreUrlSetting = (watchOption?: WhereToWatchEntry | null) =>
  findKnownService(getLowerCaseName(watchOption))?.storeUrlSetting;

export const hasRecommendedApp = (watchOption?: WhereToWatchEntry | null): boolean =>
  !!getStoreUrlSetting(watchOption);

async function readDismissedServices(): Promise<string[]> {
  try {
    const names = JSON.parse((await storage.get(DISMISSED_SERVICES_KEY)) ?? '[]');
    return Array.isArray(names) ? names : [];
  } catch (error) {
    logIfBug(error);
    return [];
  }
}

/** If the saved list of dismissed services is missing or invalid, a dismissal applies to every service. */
export async function checkIfAppBannerDismissed(watchOption: WhereToWatchEntry): Promise<boolean> {
  const wasDismissed = await storage.get(BANNER_DISMISSED_KEY).catch(fallbackTo(null));
  if (wasDismissed !== 'true') return false;
  const names = await readDismissedServices();
  return names.length === 0 || names.includes(getLowerCaseName(watchOption));
}

export async function dismissAppBanner(watchOption: WhereToWatchEntry): Promise<void> {
  const names = [...(await readDismissedServices()), getLowerCaseName(watchOption)];
  await saveOnDevice([
    [DISMISSED_SERVICES_KEY, JSON.stringify(names)],
    [BANNER_DISMISSED_KEY, 'true'],
  ]);
}

/** Opens the store page of the partner's app. Does nothing and returns false if the phone already has the app. */
export async function openPartnerAppStorePage(
  watchOption: WhereToWatchEntry,
  links?: PlaybackSource[] | null,
): Promise<boolean> {
  const [link] = links ?? [];
  try {
    if (link?.playback_url && (await canOpenLink(link.playback_url))) return false;
    const setting = getStoreUrlSetting(watchOption);
    const storePage = platformName() === 'ios' ? link?.appStoreLink : setting && config[setting];
    if (storePage) await openLink(storePage);
  } catch (error) {
    logIfBug(error);
    showErrorMessage('Unable to Open the link');
  }
  return true;
}
