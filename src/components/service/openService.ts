import type { ProviderRecord } from '@/constants/records';
import { actionDispatch } from '@/context-store/contextStore';
import type { AppNavigation } from '@/utils/appNavigation';
import { reportServiceClick } from './providerClick';
import { filmCount, seriesCount } from './titleCounts';

type Wish = {
  /** Where the service was tapped, as events name it: "/home/Streaming Services/". */
  place: string;
  /** The films or the series, where somebody has tapped one of the two numbers. */
  kind?: 'movies' | 'shows';
};

const hasSeriesAlone = (service: ProviderRecord) => filmCount(service) === 0 && !!seriesCount(service);

/** Opens what a streaming service has to watch. */
export function openService(
  navigation: Pick<AppNavigation, 'push' | 'isFocused'>,
  service: ProviderRecord,
  { place, kind }: Wish,
): void {
  if (!navigation.isFocused()) return;
  const { name = '', id = '' } = service;
  reportServiceClick({
    provider_name: `/${name}/${kind ?? ''}`,
    event_location: place,
    title_name: name,
    title_id: id,
  });
  // Its filter will tick the service itself once.
  actionDispatch('SHOW_SELECTED_PROVIDER', false);
  navigation.push('Providers', {
    name,
    title: 'titles',
    isMovies: kind ? kind === 'movies' : !hasSeriesAlone(service),
    providerData: service,
  });
}
