import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { AppText } from '@/components/ui/text/AppText';
import { AnnouncedText } from '@/components/ui/text/AnnouncedText';

type OopsMessageProps = {
  heading?: string;
  text?: string;
  isOnWhite?: boolean;
  children: ReactNode;
};

/** The image and text that all error views have in common. `children` is the button below them. */
export const OopsMessage = ({
  heading = 'Oops !',
  text = 'Something went wrong',
  isOnWhite,
  children,
}: OopsMessageProps) => (
  <View style={styles.column}>
    <Image source={IMAGES.vazuri_box_Image} contentFit="cover" style={styles.image} />
    <AppText text={heading} fontStyle="bold" style={[styles.heading, isOnWhite && styles.textOnWhite]} />
    <AnnouncedText text={text} style={[styles.explanation, isOnWhite && styles.textOnWhite]} />
    {children}
  </View>
);

const styles = StyleSheet.create({
  column: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: moderateScale(10),
  },
  image: {
    width: moderateScale(178),
    // Keeps the image inside narrow areas, such as the space beside a menu.
    maxWidth: '80%',
    aspectRatio: 1,
    borderRadius: moderateScale(178) / 2,
    marginBottom: moderateScale(24),
  },
  heading: { color: color.white, fontSize: 24 },
  explanation: {
    color: color.white,
    fontSize: 18,
    marginTop: moderateScale(4),
    marginBottom: moderateScale(28),
    textAlign: 'center',
  },
  textOnWhite: { color: color.background },
});
