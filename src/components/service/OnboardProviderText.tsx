import { memo } from 'react';
import { StyleSheet, View, type StyleProp, type TextStyle } from 'react-native';
import { AppText } from '@/components/ui/text/AppText';
import { providerTextStyles } from './providerTextStyles';

type OnboardProviderTextProps = {
  label?: string;
  providers: string[];
  providerTextStyle?: StyleProp<TextStyle>;
};

/** Shows a label, the first service and the number of other services, on the onboarding cards. */
export const OnboardProviderText = memo(function OnboardProviderText({
  label,
  providers,
  providerTextStyle,
}: OnboardProviderTextProps) {
  const nameStyle = [providerTextStyles.name, providerTextStyle];
  return (
    <View style={styles.row}>
      <View style={styles.label}>
        <AppText fontStyle="bold" text={label} style={[providerTextStyles.label, providerTextStyle]} />
      </View>
      <View style={styles.names}>
        {!!providers[0] && (
          <AppText fontStyle="light" numberOfLines={1} text={`. ${providers[0]} `} style={nameStyle} />
        )}
        {providers.length > 1 && (
          <AppText fontStyle="light" text={`+${providers.length - 1}`} style={nameStyle} />
        )}
      </View>
    </View>
  );
});

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center' },
  label: { flexWrap: 'wrap', alignItems: 'center' },
  names: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'center' },
});
