import { type StyleProp, type ViewStyle } from 'react-native';
import { Image } from '@/platform/Image';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { Touchable } from './Touchable';

type CloseButtonProps = { onPress: () => void; style?: StyleProp<ViewStyle> };

/** The small white cross that closes a banner or message. */
export const CloseButton = ({ onPress, style }: CloseButtonProps) => (
  <Touchable accessibilityLabel="Close" hitSlop={17} onPress={onPress} style={style}>
    <Image source={IMAGES.whiteCloseIcon} contentFit="contain" style={ICON_SIZE} />
  </Touchable>
);

const ICON_SIZE = { width: moderateScale(11), height: moderateScale(11) };
