import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { AppText } from '@/components/ui/AppText';

type LikeFeedbackPromptProps = { showDisLikePopUp?: boolean; movieTitle?: string };

/** The answer to somebody's first like or dislike. */
export const LikeFeedbackPrompt = memo(function LikeFeedbackPrompt({
  showDisLikePopUp = false,
  movieTitle = '',
}: LikeFeedbackPromptProps) {
  return (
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
  );
});

const styles = StyleSheet.create({
  prompt: { paddingHorizontal: moderateScale(30) },
  heading: { color: color.white, fontSize: moderateScale(21) },
  text: { marginTop: moderateScale(10), color: color.lightPurpleTextColor, fontSize: moderateScale(14) },
});
