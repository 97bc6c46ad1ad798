import { StyleSheet, View } from 'react-native';
import { AppText } from '@/components/ui/text/AppText';
import { BottomSheet } from '@/components/ui/popup/BottomSheet';
import { Title } from '@/components/ui/text/Title';
import type { UserReviewRecord } from '@/context-store/types';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale, Scale } from '@/theme/scale';
import {
  ReactionButton,
  SampleDate,
  ReplyText,
  Reviewer,
  SAMPLE_REPLIES,
  SampleScore,
  userReviewStyles,
} from './UserReviewParts';

type UserReviewCardProps = { item?: UserReviewRecord; isOpen: boolean; onClose: () => void };

/** A user's review in a bottom sheet. Everything else in it is sample data, see `UserReviewParts.tsx`. */
export function UserReviewCard({ item, isOpen, onClose }: UserReviewCardProps) {
  return (
    <BottomSheet isOpen={isOpen} onClose={onClose} height={Scale.screenHeight - 60} style={styles.sheet}>
      <View style={styles.content}>
        <Title text="The Long Way Home" style={styles.title} />
        <View style={userReviewStyles.row}>
          <Reviewer name={item?.sectionTitle ?? ''} image={item?.icon} />
          <MenuDots />
        </View>
        <SampleScore />
        <AppText text={item?.description} style={userReviewStyles.description} />
        <Image source={IMAGES.down_arrow_icon} contentFit="contain" style={styles.icon} />
        <ReactionButtons />
        <SampleDate />
        {SAMPLE_REPLIES.map((reply) => (
          <View key={reply.name} style={styles.reply}>
            <View style={userReviewStyles.line} />
            <ReplyText {...reply} />
            <ReactionButtons />
            <View style={styles.lastRow}>
              <SampleDate />
              <MenuDots />
            </View>
          </View>
        ))}
      </View>
    </BottomSheet>
  );
}

const MenuDots = () => <Image source={IMAGES.dots_icon} contentFit="contain" style={styles.icon} />;

const ReactionButtons = () => (
  <View style={userReviewStyles.row}>
    <ReactionButton icon={IMAGES.like_re} text="52 Likes" />
    <ReactionButton icon={IMAGES.dis_like_re} text="52 Dislikes" />
    <ReactionButton icon={IMAGES.shar_review} text="Reply" />
  </View>
);

const styles = StyleSheet.create({
  sheet: { backgroundColor: color.background },
  content: { gap: moderateScale(12), paddingHorizontal: moderateScale(16) },
  title: { fontSize: moderateScale(18) },
  icon: { width: moderateScale(16), height: moderateScale(16) },
  reply: { gap: moderateScale(10), marginLeft: moderateScale(20) },
  lastRow: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
});
