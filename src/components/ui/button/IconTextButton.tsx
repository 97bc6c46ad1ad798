import { View } from 'react-native';
import type { ImageSourcePropType, StyleProp, TextProps, TextStyle, ViewStyle } from 'react-native';
import type { ImageContentFit, ImageStyle } from 'expo-image';
import { Image } from '@/platform/Image';
import { AppText, type FontStyle } from '../text/AppText';
import { Touchable, type TouchableProps } from './Touchable';

type IconTextButtonProps = {
  title?: string;
  onPress?: () => void;
  /** `path` is the icon. Without it, `iconText` replaces the icon. */
  item: { path?: ImageSourcePropType; iconText?: string };
  style?: StyleProp<ViewStyle>;
  imageStyle?: StyleProp<ImageStyle>;
  imageTint?: string;
  imageViewStyle?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
  textFont?: FontStyle;
  resizeMode?: ImageContentFit;
  textProps?: TextProps;
  buttonProps?: TouchableProps;
};

export function IconTextButton({
  title = '',
  onPress,
  item,
  style,
  imageStyle,
  imageTint,
  imageViewStyle,
  textStyle = {},
  textFont = 'regular',
  resizeMode = 'scale-down',
  textProps,
  buttonProps,
}: IconTextButtonProps) {
  const icon = item.path && (
    <Image source={item.path} contentFit={resizeMode} tintColor={imageTint} style={imageStyle} />
  );
  return (
    <Touchable onPress={onPress} style={style} {...buttonProps}>
      {imageViewStyle && icon ? <View style={imageViewStyle}>{icon}</View> : icon}
      {!icon && <AppText text={item.iconText} fontStyle={textFont} textProps={textProps} />}
      <AppText text={title} fontStyle={textFont} style={textStyle} textProps={textProps} />
    </Touchable>
  );
}
