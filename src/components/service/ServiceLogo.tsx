import { useState } from 'react';
import { StyleSheet, View, type StyleProp } from 'react-native';
import type { ImageStyle } from 'expo-image';
import { AppText } from '@/components/ui/text/AppText';
import { ImageBackground, type ImageProps } from '@/platform/Image';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';

type ServiceLogoProps = Pick<ImageProps, 'contentFit'> & {
  service?: { name?: string; logo_url?: string | null };
  style?: StyleProp<ImageStyle>;
};

/** The logo of a service. If the image is missing or can't be loaded, the service's name replaces it. */
export function ServiceLogo({ service: { name, logo_url } = {}, contentFit, style }: ServiceLogoProps) {
  const [failedUrl, setFailedUrl] = useState<string>();
  const logoUrl = logo_url?.trim();
  const { width } = StyleSheet.flatten(style) ?? {};
  const isSmall = typeof width === 'number' && width < 70;
  return (
    <ImageBackground
      source={logoUrl || null}
      contentFit={contentFit}
      style={[style, styles.logo]}
      onError={() => setFailedUrl(logoUrl)}
      onLoad={() => setFailedUrl(undefined)}
    >
      {(!logoUrl || logoUrl === failedUrl) && (
        <View style={[StyleSheet.absoluteFill, styles.nameBox]}>
          <AppText
            text={name}
            fontStyle="bold"
            numberOfLines={2}
            style={[styles.name, isSmall && styles.smallName]}
          />
        </View>
      )}
    </ImageBackground>
  );
}

const styles = StyleSheet.create({
  logo: { overflow: 'hidden' },
  nameBox: { alignItems: 'center', justifyContent: 'center', backgroundColor: color.imageBackground },
  name: { paddingHorizontal: 2, color: color.white, fontSize: moderateScale(14), textAlign: 'center' },
  smallName: { fontSize: moderateScale(10) },
});
