import { logEngineEvent } from '@/account/engineEvents';
import { getFormattedMovieId } from '@/analytics/analyticsParams';
import type { ProviderRecord } from '@/constants/records';
import { actionDispatch } from '@/context-store/contextStore';
import type { AppNavigation } from '@/utils/appNavigation';
import { PROVIDER_CLICK, providerClickEvent } from './providerClick';

type Wish = {
  /** Where the service was tapped, as events name it: "/home/Streaming Services/". */
  place: string;
  /** The films or the series, where somebody has tapped one of the two numbers. */
  kind?: 'movies' | 'shows';
};

/** Opens what a streaming service has to watch. */
export function openService(
  navigation: Pick<AppNavigation, 'navigate'>,
  service: ProviderRecord,
  { place, kind }: Wish,
): void {
  const { name = '', id = '' } = service;
  const provider_name = `/${name}/${kind ?? ''}`;
  providerClickEvent(provider_name, place);
  logEngineEvent(PROVIDER_CLICK, {
    name: '',
    formatted_id: getFormattedMovieId({}),
    page_name: 'search',
    content_type: '',
    title_name: name,
    title_id: id,
    event_location: place,
    provider_name,
  });
  // Its filter will tick the service itself once.
  actionDispatch('SHOW_SELECTED_PROVIDER', false);
  navigation.navigate('Providers', {
    name,
    title: 'titles',
    isMovies: kind !== 'shows',
    providerData: service,
  });
}
