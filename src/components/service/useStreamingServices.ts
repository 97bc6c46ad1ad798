import { useState } from 'react';
import { unlessUserChanged } from '@/account/userRequests';
import { keepRecommendationBasis } from '@/account/preferences/recommendationBasis';
import { corvidApi } from '@/api/corvidApi';
import type { ProviderRecord } from '@/constants/records';
import { ASYNC_STORAGE_KEYS } from '@/constants/storageKeys';
import { useLoadCount } from '@/components/widget/widgetOutcomes';
import { actionDispatch } from '@/context-store/contextStore';
import { storeData } from '@/context-store/homeSync';
import { platformName } from '@/platform/platformName';
import { useLoad } from '@/platform/useLoad';
import { servicesOf } from './servicesOf';

const requestParams = (section?: string) => ({
  limit: 50,
  module_name: 'Providers',
  platform: platformName(),
  section,
  language: null,
});

async function loadServices(section?: string): Promise<ProviderRecord[] | undefined> {
  const { data: answer } = await corvidApi.getPlusStreaming(requestParams(section));
  if (!answer?.data) {
    if (section) actionDispatch('FETCH_SECTION_DATA_FAILURE', section);
    return undefined;
  }
  const rows = answer.data.rank ?? [];
  if (section) {
    actionDispatch('FETCH_SECTION_DATA_SUCCESS', { section, data: rows });
    void storeData(ASYNC_STORAGE_KEYS.HOME_WIDGETS_SECTION + section, rows);
  }
  return servicesOf(answer.data);
}

/** Finds out what kind of preferences the recommendations are based on. Events and the Refine panes depend on it. */
async function loadRecommendationType(section?: string): Promise<boolean> {
  // Only the type is needed, not the titles.
  const request = corvidApi.fetchRecommendationsV3({ ...requestParams(section), limit: 1 });
  const answer = await unlessUserChanged(request);
  if (answer) keepRecommendationBasis({ type: answer.data?.data.type });
  return !!answer?.data;
}

export function useStreamingServices(section?: string) {
  const [services, setServices] = useState<ProviderRecord[]>([]);
  const { state, tryAgain } = useLoad(async () => {
    const loaded = await loadServices(section);
    if (loaded) setServices(loaded);
    return !!loaded;
  }, useLoadCount());
  useLoad(() => loadRecommendationType(section));
  return { services, state, tryAgain };
}
