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
import { getAllGenresNames, getPrimaryLanguage, titleId } from '@/utils/title/titleFacts';
import { isEmptyArray } from '@/utils/values';
import { UserReviewCard } from './UserReviewCard';
import {
  Count,
  DateLine,
  Avatar,
  Reply,
  Reviewer,
  SAMPLE_REPLIES,
  Score,
  userReviewStyles,
} from './UserReviewParts';

type UserReviewsListProps = {
  title: TitleRecord;
  /** Asks a guest to sign in. */
  toggleDisplayModal?: () => void;
};

const MAX_REPLY_LENGTH = 500;

/** User reviews of a title, with reactions and replies. */
export function UserReviewsList({ title, toggleDisplayModal }: UserReviewsListProps) {
  const reviews = useContextStore((state) => state.userReviews.reviews);
  const isSignedIn = useIsSignedIn();
  const [replyTo, setReplyTo] = useState<number>();
  const [reply, setReply] = useState('');
  const [opened, setOpened] = useState<UserReviewRecord>();
  const [isSheetOpen, setIsSheetOpen] = useState(false);

  useEffect(() => {
    if (isEmptyArray(title.reviews)) return;
    void analyticsTracker.screenView(
      joinWithSlashes('/moviedetails/reviews/user', title.name, getPrimaryLanguage(title)),
      joinWithSlashes('/moviedetails/reviews/user', getAllGenresNames(title).join(','), titleId(title)),
    );
    // eslint-disable-next-line react-hooks/exhaustive-deps -- once, when the list is first shown
  }, []);

  const signedIn = (action: () => void) => () => (isSignedIn ? action() : toggleDisplayModal?.());
  const reactionsTo = (review: UserReviewRecord) => ({
    like: signedIn(() => {
      actionDispatch('USER_REVIEW_LIKE', review);
      reportReaction('like_review', title, title.strimzo_id);
    }),
    dislike: signedIn(() => {
      actionDispatch('USER_REVIEW_DISLIKE', review);
      reportReaction('dislike_review', title, title.strimzo_id);
    }),
  });

  return (
    <View>
      {reviews.map((review, place) => {
        const { like, dislike } = reactionsTo(review);
        const counts = (
          <>
            <Count icon={IMAGES.like_re} text={`${review.like} Likes`} onPress={like} />
            <Count icon={IMAGES.dis_like_re} text={`${review.dislike} DisLikes`} onPress={dislike} />
          </>
        );
        const openReply = signedIn(() => {
          setReplyTo(place);
          reportReaction('reply_to_review', title, place);
        });
        return (
          <View key={review.id} style={styles.review}>
            <Reviewer name={review.sectionTitle} picture={review.icon} />
            <View style={styles.body}>
              <Score />
              <AppText text={review.description} numberOfLines={3} style={userReviewStyles.description} />
              <View style={userReviewStyles.row}>
                {counts}
                <Count icon={IMAGES.shar_review} text={UI_TEXT.replay} onPress={openReply} />
              </View>
              <DateLine />
              {SAMPLE_REPLIES.map((answer) => (
                <View key={answer.name} style={styles.answer}>
                  <View style={userReviewStyles.line} />
                  <Reply {...answer} />
                </View>
              ))}
              {replyTo === place && (
                <View style={styles.replyBlock}>
                  <View style={styles.preview}>
                    <Avatar picture={review.icon} size={32} />
                    <View style={styles.previewText}>
                      <Reply {...SAMPLE_REPLIES[0]} />
                    </View>
                  </View>
                  <View style={userReviewStyles.row}>{counts}</View>
                  <View style={styles.allReplies}>
                    <DateLine />
                    <Touchable
                      hitSlop={8}
                      onPress={() => {
                        setOpened(review);
                        setIsSheetOpen(true);
                      }}
                    >
                      <AppText text="See All 9 Replies" fontStyle="medium" style={styles.link} />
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
      <UserReviewCard item={opened} isOpen={isSheetOpen} onClose={() => setIsSheetOpen(false)} />
    </View>
  );
}

function reportReaction(name: string, title: TitleRecord, object?: string | number): void {
  const kind = title.content_type === 'movie' ? 'movie' : 'show';
  analyticsTracker.track(name, {
    eventAction: joinWithSlashes(kind, object),
    eventLabel: joinWithSlashes(title.name, getPrimaryLanguage(title), title.strimzo_id),
  });
}

type ReplyBoxProps = { text: string; onChange: (text: string) => void };

const ReplyBox = ({ text, onChange }: ReplyBoxProps) => (
  <View style={styles.box}>
    <AppTextInput
      multiline
      accessibilityLabel="Your reply"
      maxLength={MAX_REPLY_LENGTH}
      value={text}
      onChangeText={onChange}
      style={styles.input}
    />
    <Touchable accessibilityLabel="Clear" hitSlop={8} onPress={() => onChange('')}>
      <Image source={IMAGES.close_small_icon} contentFit="contain" style={styles.boxIcon} />
    </Touchable>
    <Image source={IMAGES.enter_icon} contentFit="contain" style={styles.boxIcon} />
  </View>
);

const styles = StyleSheet.create({
  review: { gap: moderateScale(10), marginBottom: moderateScale(16) },
  body: { gap: moderateScale(9), marginLeft: moderateScale(48), marginBottom: moderateScale(6) },
  answer: { gap: moderateScale(8) },
  replyBlock: {
    gap: moderateScale(10),
    marginTop: moderateScale(6),
    padding: moderateScale(10),
    borderRadius: moderateScale(8),
    backgroundColor: color.card,
  },
  preview: { flexDirection: 'row', alignItems: 'center', gap: moderateScale(8) },
  previewText: { flex: 1 },
  allReplies: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  link: { color: color.activeText, fontSize: moderateScale(11) },
  box: {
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
  boxIcon: { width: moderateScale(16), height: moderateScale(16) },
});
