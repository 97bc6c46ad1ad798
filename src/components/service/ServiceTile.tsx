import { Touchable } from '@/components/ui/button/Touchable';
import type { ProviderRecord } from '@/constants/records';
import { ServiceLogo } from './ServiceLogo';

type ServiceTileProps = { service: ProviderRecord; onPress: () => void };

/** The logo of a service that is included in our plans. */
export const ServiceTile = ({ service, onPress }: ServiceTileProps) => (
  <Touchable accessibilityLabel={service.name} onPress={onPress}>
    <ServiceLogo service={service} contentFit="contain" style={SERVICE_TILE_SHAPE} />
  </Touchable>
);

export const SERVICE_TILE_SHAPE = { width: 106, height: 60, borderRadius: 4 };
