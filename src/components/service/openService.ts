import type { ProviderRecord } from '@/constants/records';
import { actionDispatch } from '@/context-store/contextStore';
import type { AppNavigation } from '@/utils/appNavigation';
import { reportServiceClick } from './reportServiceClick';
import { getFilmCount, getSeriesCount } from './titleCounts';

type OpenServiceOptions = {
  /** Where the service was tapped, for analytics, such as "/home/Streaming Services/". */
  eventLocation: string;
  /** Set if the user tapped the number of films or series, to open just those. */
  kind?: 'movies' | 'shows';
};

const hasOnlySeries = (service: ProviderRecord) => getFilmCount(service) === 0 && !!getSeriesCount(service);

export function openService(
  navigation: Pick<AppNavigation, 'push' | 'isFocused'>,
  service: ProviderRecord,
  { eventLocation, kind }: OpenServiceOptions,
): void {
  if (!navigation.isFocused()) return;
  const { name = '', id = '' } = service;
  reportServiceClick({
    provider_name: `/${name}/${kind ?? ''}`,
    event_location: eventLocation,
    title_name: name,
    title_id: id,
  });
  // The flag says that the Refine screen has preselected a service. Reset it, so that the screen preselects this one.
  actionDispatch('SHOW_SELECTED_PROVIDER', false);
  navigation.push('Providers', {
    name,
    title: 'titles',
    isMovies: kind ? kind === 'movies' : !hasOnlySeries(service),
    providerData: service,
  });
}
