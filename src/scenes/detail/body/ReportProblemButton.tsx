import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { FeedbackCard } from '@/components/feedback/FeedbackCard';
import { Touchable } from '@/components/ui/button/Touchable';
import { BlurModal } from '@/components/ui/popup/BlurModal';
import { AppText } from '@/components/ui/text/AppText';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { usePageState } from '../TitlePageContext';

/** Lets users report a problem with this title to the support desk by email. */
export function ReportProblemButton() {
  const title = usePageState(({ titleData }) => titleData);
  const [isOpen, setIsOpen] = useState(false);
  const close = () => setIsOpen(false);
  return (
    <>
      <Touchable onPress={() => setIsOpen(true)} style={styles.button}>
        <Image
          source={IMAGES.reportaProblem}
          tintColor={color.captionText}
          contentFit="contain"
          style={styles.icon}
        />
        <AppText text="Report a Problem" fontStyle="medium" style={styles.text} />
      </Touchable>
      <BlurModal variant="bare" isBlur modalVisible={isOpen} handleCloseAction={close}>
        <FeedbackCard title={title} hideModal={close} />
      </BlurModal>
    </>
  );
}

const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'center',
    gap: moderateScale(8),
    minHeight: moderateScale(44),
    marginTop: moderateScale(22),
    paddingHorizontal: moderateScale(16),
  },
  icon: { width: moderateScale(16), height: moderateScale(16) },
  text: { color: color.captionText, fontSize: moderateScale(13) },
});
