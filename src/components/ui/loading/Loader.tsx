import { memo } from 'react';
import { ActivityIndicator, View, type StyleProp, type ViewStyle } from 'react-native';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';

type LoaderProps = { size?: number; color?: string; style?: StyleProp<ViewStyle> };

export const Loader = memo(function Loader({ size = 35, color: tint = color.loader, style }: LoaderProps) {
  return (
    <View style={style}>
      <ActivityIndicator accessibilityLabel="Loading" size={moderateScale(size)} color={tint} />
    </View>
  );
});
