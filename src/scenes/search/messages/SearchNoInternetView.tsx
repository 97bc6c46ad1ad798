import { StyleSheet, View } from 'react-native';
import { AppText } from '@/components/ui/text/AppText';
import { MainButton } from '@/components/ui/button/MainButton';
import { Image } from '@/platform/Image';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { messageStyles } from './messageStyles';

export const SearchNoInternetView = ({ onTryAgain }: { onTryAgain: () => void }) => (
  <View style={messageStyles.container}>
    <Image source={IMAGES.NoSignal_Image} contentFit="contain" style={styles.image} />
    <Image source={IMAGES.caution_Image} contentFit="contain" style={styles.caution} />
    <AppText text={UI_TEXT.noInternetText} fontStyle="semiBold" style={messageStyles.text} />
    <MainButton isSecondary text="Try again" onPress={onTryAgain} style={messageStyles.button} />
  </View>
);

const styles = StyleSheet.create({
  image: {
    width: moderateScale(178),
    height: moderateScale(178),
    borderRadius: moderateScale(89),
  },
  caution: { width: moderateScale(26), height: moderateScale(23) },
});
