import { memo } from 'react';
import { StyleSheet, View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import { AppText, type AppTextProps } from '@/components/ui/text/AppText';
import { providerTextStyles } from './providerTextStyles';

type OnboardProviderTextProps = Omit<AppTextProps, 'text' | 'style'> & {
  label?: string;
  providers: string[];
  container?: StyleProp<ViewStyle>;
  providerTextStyle?: StyleProp<TextStyle>;
  subTextStyle?: StyleProp<ViewStyle>;
};

/** The label, the first name and how many more there are, as the cards of the swipe deck show them. */
export const OnboardProviderText = memo(function OnboardProviderText({
  label,
  providers,
  container,
  providerTextStyle,
  subTextStyle,
  ...text
}: OnboardProviderTextProps) {
  const nameStyle = [providerTextStyles.name, providerTextStyle];
  return (
    <View style={[styles.row, container]}>
      <View style={styles.label}>
        <AppText fontStyle="bold" text={label} style={[providerTextStyles.label, providerTextStyle]} />
      </View>
      <View style={[styles.names, subTextStyle]}>
        {!!providers[0] && (
          <AppText
            fontStyle="light"
            {...text}
            numberOfLines={1}
            text={`. ${providers[0]} `}
            style={nameStyle}
          />
        )}
        {providers.length > 1 && (
          <AppText fontStyle="light" {...text} text={`+${providers.length - 1}`} style={nameStyle} />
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
