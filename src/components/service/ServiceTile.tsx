import { TouchableOpacity } from 'react-native';
import type { ProviderRecord } from '@/constants/records';
import { Image } from '@/platform/Image';

type ServiceTileProps = { service: ProviderRecord; onPress: () => void };

/** The logo of a service that comes with our plans. */
export const ServiceTile = ({ service, onPress }: ServiceTileProps) => (
  <TouchableOpacity
    accessibilityRole="button"
    accessibilityLabel={service.name}
    activeOpacity={0.5}
    onPress={onPress}
  >
    <Image source={service.logo_url} contentFit="contain" style={LOGO} />
  </TouchableOpacity>
);

const LOGO = { width: 106, height: 60, borderRadius: 4 };
