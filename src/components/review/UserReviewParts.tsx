import { StyleSheet, View, type ImageSourcePropType } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { Title } from '@/components/ui/text/Title';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';

// There is no server for user reviews yet, so they all have the same replies, dates and scores.
export const SAMPLE_REPLIES = [
  { name: 'Rohan Kulkarni', text: 'Same here. I had to pause it twice.' },
  { name: 'Aisha Verma', text: 'Try it once with the subtitles off.' },
];
const SAMPLE_DATE = 'Aug 08, 2020, 07:27 PM';
const SAMPLE_SCORE = '5.9';

export const Avatar = ({ image, size = 38 }: { image: unknown; size?: number }) => (
  <View style={[styles.avatar, getAvatarSize(size)]}>
    <Image source={image as ImageSourcePropType} contentFit="cover" style={getAvatarSize(size)} />
  </View>
);

const getAvatarSize = (size: number) => ({
  width: moderateScale(size),
  height: moderateScale(size),
  borderRadius: moderateScale(size / 2),
});

export const Reviewer = ({ name, image }: { name: string; image: unknown }) => (
  <View style={styles.reviewer}>
    <Avatar image={image} />
    <Title text={name} />
  </View>
);

export const SampleScore = () => (
  <View style={styles.score}>
    <AppText text={SAMPLE_SCORE} fontStyle="semiBold" style={styles.scoreText} />
    <Image source={IMAGES.star_review} contentFit="contain" style={styles.star} />
  </View>
);

export const SampleDate = () => <AppText text={SAMPLE_DATE} style={styles.date} />;

export const ReplyText = ({ name, text }: { name: string; text: string }) => (
  <AppText text={`${name} `} fontStyle="bold" style={styles.reply}>
    <AppText text={text} fontStyle="light" style={styles.replyText} />
  </AppText>
);

type ReactionButtonProps = { icon: ImageSourcePropType; text: string; onPress?: () => void };

/** An icon with a label, such as "52 Likes" or "Reply". Disabled without `onPress`. */
export const ReactionButton = ({ icon, text, onPress }: ReactionButtonProps) => (
  <Touchable hitSlop={8} disabled={!onPress} onPress={onPress} style={styles.reaction}>
    <Image source={icon} contentFit="contain" style={styles.reactionIcon} />
    <AppText text={text} style={styles.reactionText} />
  </Touchable>
);

export const userReviewStyles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: moderateScale(18) },
  description: { color: color.white, fontSize: moderateScale(13), lineHeight: moderateScale(19) },
  line: { height: 1, backgroundColor: color.subtleBackground },
});

const styles = StyleSheet.create({
  avatar: { overflow: 'hidden', backgroundColor: color.subtleBackground },
  reviewer: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: moderateScale(10) },
  score: { flexDirection: 'row', alignItems: 'center', gap: moderateScale(4) },
  scoreText: { color: color.activeText, fontSize: moderateScale(13) },
  star: { width: moderateScale(11), height: moderateScale(11) },
  date: { color: color.captionText, fontSize: moderateScale(10) },
  reply: { color: color.white, fontSize: moderateScale(12), lineHeight: moderateScale(17) },
  replyText: { color: color.softText, fontSize: moderateScale(12) },
  reaction: { flexDirection: 'row', alignItems: 'center', gap: moderateScale(5) },
  reactionIcon: { width: moderateScale(14), height: moderateScale(14) },
  reactionText: { color: color.softText, fontSize: moderateScale(11) },
});
