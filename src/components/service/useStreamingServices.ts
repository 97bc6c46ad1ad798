import { useState } from 'react';
import { unlessUserChanged } from '@/account/userRequests';
import { storeRecommendationBasis } from '@/account/preferences/recommendationBasis';
import { corvidApi } from '@/api/corvidApi';
import type { ProviderRecord } from '@/constants/records';
import { ASYNC_STORAGE_KEYS } from '@/constants/storageKeys';
import { useWidgetLoadCount } from '@/components/widget/widgetOutcomes';
import { actionDispatch } from '@/context-store/contextStore';
import { storeData } from '@/context-store/homeSync';
import { platformName } from '@/platform/platformName';
import { useLoad } from '@/platform/useLoad';
import { getRankedServices } from './getRankedServices';

const createRequestParams = (section?: string) => ({
  limit: 50,
  module_name: 'Providers',
  platform: platformName(),
  section,
  language: null,
});

/** Returns undefined if the services can't be loaded. */
async function loadServices(section?: string): Promise<ProviderRecord[] | undefined> {
  const { data: response } = await corvidApi.getPlusStreaming(createRequestParams(section));
  if (!response?.data) {
    if (section) actionDispatch('FETCH_SECTION_DATA_FAILURE', section);
    return undefined;
  }
  const entries = response.data.rank ?? [];
  if (section) {
    actionDispatch('FETCH_SECTION_DATA_SUCCESS', { section, data: entries });
    void storeData(ASYNC_STORAGE_KEYS.HOME_WIDGETS_SECTION + section, entries);
  }
  return getRankedServices(response.data);
}

/** Loads what the recommendations are based on, because analytics events and the Refine screen need it. */
async function loadRecommendationBasis(section?: string): Promise<boolean> {
  // Only the response's type is needed, not its titles.
  const request = corvidApi.fetchRecommendationsV3({ ...createRequestParams(section), limit: 1 });
  const response = await unlessUserChanged(request);
  if (response) storeRecommendationBasis({ type: response.data?.data.type });
  return !!response?.data;
}

/**
 * Loads the streaming services, and what the recommendations are based on. If `section` is set, also saves the services
 * in the context store and on the device.
 */
export function useStreamingServices(section?: string) {
  const [services, setServices] = useState<ProviderRecord[]>([]);
  const { status, tryAgain } = useLoad(async () => {
    const newServices = await loadServices(section);
    if (newServices) setServices(newServices);
    return !!newServices;
  }, useWidgetLoadCount());
  useLoad(() => loadRecommendationBasis(section));
  return { services, status, tryAgain };
}
