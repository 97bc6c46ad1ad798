import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useIsSignedIn } from '@/account/currentUser';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { AppTextInput } from '@/components/ui/text/AppTextInput';
import { actionDispatch } from '@/context-store/contextStore';
import { useContextStore } from '@/context-store/StoreProvider';
import type { UserReviewRecord } from '@/context-store/types';
import type { TitleRecord } from '@/constants/records';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { Typography } from '@/theme/typography';
import { UI_TEXT } from '@/theme/uiText';
import { joinWithSlashes } from '@/utils/text';
import { getAllGenresNames, getPrimaryLanguage, getTitleId } from '@/utils/title/titleFacts';
import { isEmptyArray } from '@/utils/values';
import { UserReviewCard } from './UserReviewCard';
import {
  ReactionButton,
  SampleDate,
  Avatar,
  ReplyText,
  Reviewer,
  SAMPLE_REPLIES,
  SampleScore,
  userReviewStyles,
} from './UserReviewParts';

type UserReviewsListProps = {
  title: TitleRecord;
  /** Asks guests to sign in. */
  toggleDisplayModal?: () => void;
};

const MAX_REPLY_LENGTH = 500;

export function UserReviewsList({ title, toggleDisplayModal }: UserReviewsListProps) {
  const reviews = useContextStore((state) => state.userReviews.reviews);
  const isSignedIn = useIsSignedIn();
  const [replyingToIndex, setReplyingToIndex] = useState<number>();
  const [reply, setReply] = useState('');
  // Stays set while the sheet closes, so that its content doesn't disappear.
  const [openedReview, setOpenedReview] = useState<UserReviewRecord>();
  const [isSheetOpen, setIsSheetOpen] = useState(false);

  useEffect(() => {
    if (isEmptyArray(title.reviews)) return;
    void analyticsTracker.screenView(
      joinWithSlashes('/moviedetails/reviews/user', title.name, getPrimaryLanguage(title)),
      joinWithSlashes('/moviedetails/reviews/user', getAllGenresNames(title).join(','), getTitleId(title)),
    );
    // eslint-disable-next-line react-hooks/exhaustive-deps -- once, when the list is first shown
  }, []);

  const requireSignIn = (action: () => void) => () => (isSignedIn ? action() : toggleDisplayModal?.());
  const getReactionHandlers = (review: UserReviewRecord) => ({
    like: requireSignIn(() => {
      actionDispatch('USER_REVIEW_LIKE', review);
      reportReviewReaction('like_review', title, title.strimzo_id);
    }),
    dislike: requireSignIn(() => {
      actionDispatch('USER_REVIEW_DISLIKE', review);
      reportReviewReaction('dislike_review', title, title.strimzo_id);
    }),
  });

  return (
    <View>
      {reviews.map((review, index) => {
        const { like, dislike } = getReactionHandlers(review);
        const reactionButtons = (
          <>
            <ReactionButton icon={IMAGES.like_re} text={`${review.like} Likes`} onPress={like} />
            <ReactionButton icon={IMAGES.dis_like_re} text={`${review.dislike} DisLikes`} onPress={dislike} />
          </>
        );
        const openReplyPanel = requireSignIn(() => {
          setReplyingToIndex(index);
          reportReviewReaction('reply_to_review', title, index);
        });
        return (
          <View key={review.id} style={styles.review}>
            <Reviewer name={review.sectionTitle} image={review.icon} />
            <View style={styles.body}>
              <SampleScore />
              <AppText text={review.description} numberOfLines={3} style={userReviewStyles.description} />
              <View style={userReviewStyles.row}>
                {reactionButtons}
                <ReactionButton icon={IMAGES.shar_review} text={UI_TEXT.replay} onPress={openReplyPanel} />
              </View>
              <SampleDate />
              {SAMPLE_REPLIES.map((sampleReply) => (
                <View key={sampleReply.name} style={styles.reply}>
                  <View style={userReviewStyles.line} />
                  <ReplyText {...sampleReply} />
                </View>
              ))}
              {replyingToIndex === index && (
                <View style={styles.replyPanel}>
                  <View style={styles.preview}>
                    <Avatar image={review.icon} size={32} />
                    <View style={styles.previewText}>
                      <ReplyText {...SAMPLE_REPLIES[0]} />
                    </View>
                  </View>
                  <View style={userReviewStyles.row}>{reactionButtons}</View>
                  <View style={styles.allReplies}>
                    <SampleDate />
                    <Touchable
                      hitSlop={8}
                      onPress={() => {
                        setOpenedReview(review);
                        setIsSheetOpen(true);
                      }}
                    >
                      <AppText text="See All 9 Replies" fontStyle="medium" style={styles.repliesLink} />
                    </Touchable>
                  </View>
                  <ReplyBox text={reply} onChange={setReply} />
                </View>
              )}
            </View>
            <View style={userReviewStyles.line} />
          </View>
        );
      })}
      <UserReviewCard item={openedReview} isOpen={isSheetOpen} onClose={() => setIsSheetOpen(false)} />
    </View>
  );
}

/** `target` is the title's ID or, for a reply, the position of its review. */
function reportReviewReaction(event: string, title: TitleRecord, target?: string | number): void {
  const movieOrShow = title.content_type === 'movie' ? 'movie' : 'show';
  analyticsTracker.track(event, {
    eventAction: joinWithSlashes(movieOrShow, target),
    eventLabel: joinWithSlashes(title.name, getPrimaryLanguage(title), title.strimzo_id),
  });
}

type ReplyBoxProps = { text: string; onChange: (text: string) => void };

const ReplyBox = ({ text, onChange }: ReplyBoxProps) => (
  <View style={styles.replyBox}>
    <AppTextInput
      multiline
      accessibilityLabel="Your reply"
      maxLength={MAX_REPLY_LENGTH}
      value={text}
      onChangeText={onChange}
      style={styles.input}
    />
    <Touchable accessibilityLabel="Clear" hitSlop={8} onPress={() => onChange('')}>
      <Image source={IMAGES.close_small_icon} contentFit="contain" style={styles.replyBoxIcon} />
    </Touchable>
    <Image source={IMAGES.enter_icon} contentFit="contain" style={styles.replyBoxIcon} />
  </View>
);

const styles = StyleSheet.create({
  review: { gap: moderateScale(10), marginBottom: moderateScale(16) },
  body: { gap: moderateScale(9), marginLeft: moderateScale(48), marginBottom: moderateScale(6) },
  reply: { gap: moderateScale(8) },
  replyPanel: {
    gap: moderateScale(10),
    marginTop: moderateScale(6),
    padding: moderateScale(10),
    borderRadius: moderateScale(8),
    backgroundColor: color.card,
  },
  preview: { flexDirection: 'row', alignItems: 'center', gap: moderateScale(8) },
  previewText: { flex: 1 },
  allReplies: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  repliesLink: { color: color.activeText, fontSize: moderateScale(11) },
  replyBox: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: moderateScale(10),
    paddingHorizontal: moderateScale(10),
    borderWidth: 1,
    borderRadius: moderateScale(6),
    borderColor: color.frame,
  },
  input: {
    ...Typography.FONT_REGULAR,
    flex: 1,
    minHeight: moderateScale(56),
    paddingVertical: moderateScale(8),
    color: color.white,
    fontSize: moderateScale(13),
    textAlignVertical: 'top',
  },
  replyBoxIcon: { width: moderateScale(16), height: moderateScale(16) },
});
