import { StyleSheet } from 'react-native';
import { ServiceLogo } from '@/components/service/ServiceLogo';
import type { ProviderRecord } from '@/constants/records';
import { CountTile, type CountTileProps } from './CountTile';

type ServiceCountTileProps = Pick<CountTileProps, 'onPress'> & { service: ProviderRecord };

/** Films of any length count as films. */
const movieCount = (service: ProviderRecord): number =>
  (service.total_movies_published ?? 0) +
  (service.total_short_films_published ?? 0) +
  (service.total_documentaries_published ?? 0);

export const ServiceCountTile = ({ service, onPress }: ServiceCountTileProps) => (
  <CountTile
    name={service.name}
    // Not all lists of services tell the kinds apart.
    movies={service.total_movies ?? movieCount(service)}
    shows={service.total_shows ?? service.total_shows_published}
    onPress={onPress}
  >
    <ServiceLogo service={service} contentFit="cover" style={StyleSheet.absoluteFill} />
  </CountTile>
);
