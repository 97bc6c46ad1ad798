import { useCallback, useEffect, useState } from 'react';
import { corvidApi } from '@/api/corvidApi';
import type { SelectedService } from '@/components/filter/listRequest';
import { SCREENS } from '@/constants/screens';
import { actionDispatch, contextStore } from '@/context-store/contextStore';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { platformName } from '@/platform/platformName';
import { getOnboardingData } from '@/store/selectors';
import { getFilterState } from '@/store/shared/refinePages';
import { store } from '@/store/store';
import type { ProviderOption } from '@/store/types';

/** Loads the services each time their pane opens. */
export function useLoadServices(pageName: string, pageService?: SelectedService) {
  const [status, setStatus] = useState<'loading' | 'loaded' | 'empty' | 'failed'>('loading');
  const pageServiceName = pageService?.name;

  const load = useCallback(async () => {
    actionDispatch('INITIATE_FETCH_STREAMING_OTT_PROVIDERS');
    const { data: response } = await corvidApi.getOTTProviders({ limit: 60, platform: platformName() });
    if (!response?.data) {
      actionDispatch('FETCH_STREAMING_OTT_PROVIDERS_FAILURE');
      setStatus('failed');
      return;
    }
    const services = response.data.providers ?? [];
    actionDispatch('FETCH_STREAMING_OTT_PROVIDERS_SUCCESS', { data: services, response: response.data });
    if (pageName === SCREENS.FOR_YOU_SHOWS_AND_MOVIES) preselectPageService(services, pageServiceName);
    setStatus(services.length ? 'loaded' : 'empty');
  }, [pageName, pageServiceName]);

  useEffect(() => void load(), [load]);

  const errorProps = {
    isEmpty: status === 'empty',
    errorKey: 'streamminserviceError',
    reason: 'The services did not load',
    handleTryAgain: () => void load(),
  };
  return { status, errorProps };
}

/**
 * Selects the service whose page the user came from, but only once per visit to that page, so that they can deselect
 * it.
 */
function preselectPageService(services: ProviderOption[], name?: string): void {
  if (contextStore.getState().showSelectedProvider) return;
  actionDispatch('SHOW_SELECTED_PROVIDER', true);
  const item = name && services.find(({ provider }) => provider?.includes(name));
  if (!item) return;
  const pageName = SCREENS.FOR_YOU_SHOWS_AND_MOVIES;
  const { selectedStreamingServices } = getFilterState(getOnboardingData(store.getState()), pageName);
  // The action is a toggle, so it would deselect a service that is already selected.
  if (!selectedStreamingServices?.some(({ strimzo_id }) => strimzo_id === item.strimzo_id))
    dispatchBoth('FILTER_STREAMING_SERVICES', { pageName, item });
}
