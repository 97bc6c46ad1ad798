import { TouchableOpacity, type StyleProp, type ViewStyle } from 'react-native';
import { Image } from '@/platform/Image';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';

type CloseButtonProps = { onPress: () => void; style?: StyleProp<ViewStyle> };

/** The small white cross of a banner. */
export const CloseButton = ({ onPress, style }: CloseButtonProps) => (
  <TouchableOpacity
    accessibilityRole="button"
    accessibilityLabel="Close"
    hitSlop={14}
    onPress={onPress}
    style={style}
  >
    <Image source={IMAGES.whiteCloseIcon} contentFit="contain" style={CROSS} />
  </TouchableOpacity>
);

const CROSS = { width: moderateScale(11), height: moderateScale(11) };
