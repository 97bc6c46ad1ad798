import { StyleSheet, View } from 'react-native';
import { ReviewCard } from '@/components/review/ReviewCard';
import type { ReviewRecord } from '@/constants/records';
import { moderateScale } from '@/theme/scale';

type ReviewListProps = { reviewsData: ReviewRecord[]; titleOfWidget: string };

export const ReviewList = ({ reviewsData, titleOfWidget }: ReviewListProps) => (
  <View style={styles.list}>
    {reviewsData.map((review, index) => (
      <ReviewCard key={review.strimzo_id ?? index} review={review} titleOfWidget={titleOfWidget} />
    ))}
  </View>
);

const styles = StyleSheet.create({ list: { marginTop: moderateScale(15) } });
