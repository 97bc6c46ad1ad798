import { useState } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import type { ImageStyle } from 'expo-image';
import { AppText } from '@/components/ui/text/AppText';
import { Image, type ImageProps } from '@/platform/Image';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';

type ServiceLogoProps = Pick<ImageProps, 'contentFit'> & {
  service?: { name?: string; logo_url?: string | null };
  style?: StyleProp<ImageStyle>;
};

/** The logo of a service where nothing else names it. One that cannot be had gives way to the name. */
export function ServiceLogo({ service: { name, logo_url } = {}, contentFit, style }: ServiceLogoProps) {
  const [missing, setMissing] = useState<string>();
  const address = logo_url?.trim();
  if (address && address !== missing)
    return (
      <Image source={address} contentFit={contentFit} style={style} onError={() => setMissing(address)} />
    );
  const { width } = StyleSheet.flatten(style) ?? {};
  const isSmall = typeof width === 'number' && width < 70;
  return (
    <View style={[style as StyleProp<ViewStyle>, styles.plate]}>
      <AppText
        text={name}
        fontStyle="bold"
        numberOfLines={2}
        style={[styles.name, isSmall && styles.smallName]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  plate: { alignItems: 'center', justifyContent: 'center', backgroundColor: color.pictureGround },
  name: { paddingHorizontal: 2, color: color.white, fontSize: moderateScale(14), textAlign: 'center' },
  smallName: { fontSize: moderateScale(10) },
});
