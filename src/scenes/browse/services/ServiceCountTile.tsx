import { StyleSheet } from 'react-native';
import { filmCount } from '@/components/service/filmCount';
import { ServiceLogo } from '@/components/service/ServiceLogo';
import type { ProviderRecord } from '@/constants/records';
import { CountTile, type CountTileProps } from './CountTile';

type ServiceCountTileProps = Pick<CountTileProps, 'onPress'> & { service: ProviderRecord };

export const ServiceCountTile = ({ service, onPress }: ServiceCountTileProps) => (
  <CountTile
    name={service.name}
    movies={filmCount(service)}
    shows={service.total_shows ?? service.total_shows_published}
    onPress={onPress}
  >
    <ServiceLogo service={service} contentFit="cover" style={StyleSheet.absoluteFill} />
  </CountTile>
);
