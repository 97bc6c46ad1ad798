import { StyleSheet, View } from 'react-native';
import { ServiceLogo } from '@/components/service/ServiceLogo';
import { getLogoRowAccessibilityProps } from '@/components/service/getLogoRowAccessibilityProps';
import type { ProviderRecord } from '@/constants/records';

export const PlanServices = ({ services = [] }: { services?: ProviderRecord[] }) => (
  <View {...getLogoRowAccessibilityProps(services)} style={styles.logos}>
    {services.map((service, index) => (
      <ServiceLogo key={service._id ?? index} service={service} contentFit="fill" style={styles.logo} />
    ))}
  </View>
);

const styles = StyleSheet.create({
  logos: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  logo: { width: 53, height: 30, borderRadius: 4 },
});
