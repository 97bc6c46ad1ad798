import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { AppText } from '@/components/ui/text/AppText';
import { PopupFrame } from '@/components/ui/popup/PopupFrame';

type LikeFeedbackPromptProps = {
  /** Whether the user disliked the title. If false, they liked it. */
  showDisLikePopUp: boolean;
  movieTitle?: string;
  onClose: () => void;
};

/** Shown after the user's first like or dislike. */
export const LikeFeedbackPrompt = memo(function LikeFeedbackPrompt({
  showDisLikePopUp,
  movieTitle = '',
  onClose,
}: LikeFeedbackPromptProps) {
  return (
    <View style={styles.box}>
      <PopupFrame variant="wide" handleCloseAction={onClose}>
        <View style={styles.prompt}>
          <AppText
            text={showDisLikePopUp ? "Didn't Like it ?" : `You Liked ${movieTitle}`}
            fontStyle="medium"
            numberOfLines={2}
            style={styles.heading}
          />
          <AppText
            text="Like the shows you've seen we can get to know your taste better."
            fontStyle="medium"
            style={styles.text}
          />
        </View>
      </PopupFrame>
    </View>
  );
});

const styles = StyleSheet.create({
  // About as tall as the card it replaces, so that the feed below hardly moves.
  box: { height: moderateScale(217), paddingHorizontal: moderateScale(15) },
  prompt: { paddingHorizontal: moderateScale(30) },
  heading: { color: color.white, fontSize: moderateScale(21) },
  text: { marginTop: moderateScale(10), color: color.softText, fontSize: moderateScale(14) },
});
