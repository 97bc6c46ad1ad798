import { StyleSheet } from 'react-native';
import { ServiceLogo } from '@/components/service/ServiceLogo';
import { getFilmCount, getSeriesCount } from '@/components/service/titleCounts';
import type { ProviderRecord } from '@/constants/records';
import { CountTile, type CountTileProps } from './CountTile';

type ServiceCountTileProps = Pick<CountTileProps, 'onPress'> & { service: ProviderRecord };

export const ServiceCountTile = ({ service, onPress }: ServiceCountTileProps) => (
  <CountTile
    name={service.name}
    filmCount={getFilmCount(service)}
    seriesCount={getSeriesCount(service)}
    onPress={onPress}
  >
    <ServiceLogo service={service} contentFit="cover" style={StyleSheet.absoluteFill} />
  </CountTile>
);
