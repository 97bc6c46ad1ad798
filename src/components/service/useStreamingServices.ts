import { useState } from 'react';
import { keepRecommendationBasis } from '@/account/preferences/recommendationBasis';
import { corvidApi } from '@/api/corvidApi';
import { useVisitLoad } from '@/components/page/useVisitLoad';
import type { ProviderRecord } from '@/constants/records';
import { ASYNC_STORAGE_KEYS } from '@/constants/storageKeys';
import { actionDispatch } from '@/context-store/contextStore';
import { storeData } from '@/context-store/homeSync';
import { platformName } from '@/platform/platformName';
import { useWhenConnected } from '@/platform/whenConnected';

const requestParams = (section?: string) => ({
  limit: 50,
  module_name: 'Providers',
  platform: platformName(),
  section,
  language: null,
});

async function loadServices(section?: string): Promise<ProviderRecord[]> {
  const { data: answer } = await corvidApi.getPlusStreaming(requestParams(section));
  if (!answer?.data) {
    if (section) actionDispatch('FETCH_SECTION_DATA_FAILURE', section);
    return [];
  }
  const rows = answer.data.rank ?? [];
  if (section) {
    actionDispatch('FETCH_SECTION_DATA_SUCCESS', { section, data: rows });
    void storeData(ASYNC_STORAGE_KEYS.HOME_WIDGETS_SECTION + section, rows);
  }
  return rows.flatMap(({ provider }) => provider ?? []);
}

/** Asks by which kind of preferences titles are recommended now; events and the Refine panes go by it. */
async function learnRecommendationType(section?: string): Promise<void> {
  actionDispatch('INITIATE_FETCH_RECOMMENDATIONS');
  const { data: answer } = await corvidApi.fetchRecommendationsV3(requestParams(section));
  keepRecommendationBasis({ type: answer?.data.type });
}

/** No `services` while they are on their way, and an empty list when they cannot be had. */
export function useStreamingServices(section?: string) {
  const [services, setServices] = useState<ProviderRecord[]>();
  const load = () => loadServices(section).then(setServices);
  useVisitLoad(load, services?.length === 0);
  useWhenConnected(() => learnRecommendationType(section));
  const tryAgain = () => {
    setServices(undefined);
    void load();
  };
  return { services, tryAgain };
}
