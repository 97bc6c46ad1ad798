import { StyleSheet } from 'react-native';
import { ServiceLogo } from '@/components/service/ServiceLogo';
import { getFilmCount, getSeriesCount } from '@/components/service/titleCounts';
import type { ProviderRecord } from '@/constants/records';
import { TitleCountTile, type TitleCountTileProps } from './TitleCountTile';

type ServiceCountTileProps = Pick<TitleCountTileProps, 'onPress'> & { service: ProviderRecord };

export const ServiceCountTile = ({ service, onPress }: ServiceCountTileProps) => (
  <TitleCountTile
    name={service.name}
    filmCount={getFilmCount(service)}
    seriesCount={getSeriesCount(service)}
    onPress={onPress}
  >
    <ServiceLogo service={service} contentFit="cover" style={StyleSheet.absoluteFill} />
  </TitleCountTile>
);
