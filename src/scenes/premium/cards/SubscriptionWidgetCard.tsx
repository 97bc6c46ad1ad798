import { memo } from 'react';
import { StyleSheet, TouchableOpacity, View, type StyleProp, type ViewStyle } from 'react-native';
import { useSelector } from 'react-redux';
import { PlanTile } from '@/components/plan/PlanTile';
import { ServiceTile } from '@/components/service/ServiceTile';
import { AppText } from '@/components/ui/AppText';
import { ScoreChip } from '@/components/ui/ScoreChip';
import type { RankingRow, TitleRecord } from '@/constants/records';
import { Image } from '@/platform/Image';
import type { RootState } from '@/store/rootReducers';
import { getUserData } from '@/store/selectors';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { useAppNavigation } from '@/utils/appNavigation';
import { cardFacts, cardPicture, planMark, recordOf, type CardRecord } from './widgetCards';

export const CARD_WIDTH = moderateScale(168);

export type SubscriptionWidgetCardProps = {
  item: RankingRow | TitleRecord;
  onPress: (record: CardRecord) => void;
  /** Names the first service that has the title, in place of its language. */
  showProvider?: boolean;
  /** The row is a sports item itself. */
  isSports?: boolean;
  width?: number;
  borderRadius?: number;
};

/** One row of a Premium list: a title or match, a partner service, or the way to a plan. */
export const SubscriptionWidgetCard = memo(function SubscriptionWidgetCard({
  item: row,
  onPress,
  showProvider = false,
  isSports = false,
  width = CARD_WIDTH,
  borderRadius = 6,
}: SubscriptionWidgetCardProps) {
  if ('upgrade_plan' in row && row.upgrade_plan) return <PlanActionTile />;
  const record = recordOf(row, isSports);
  if (!record) return null;
  if ('provider' in row && row.provider === record)
    return <ServiceTile service={row.provider} onPress={() => onPress(record)} />;

  const title: TitleRecord = record;
  return (
    <TouchableOpacity
      accessibilityRole="button"
      activeOpacity={0.8}
      onPress={() => onPress(title)}
      style={{ width }}
    >
      <Poster title={title} isSports={isSports} style={{ borderRadius, height: (width * 9) / 16 }} />
      <AppText text={title.name?.trim()} fontStyle="medium" numberOfLines={2} style={styles.name} />
      <AppText text={cardFacts(title, showProvider && !isSports)} numberOfLines={1} style={styles.facts} />
    </TouchableOpacity>
  );
});

type PosterProps = { title: TitleRecord; isSports: boolean; style: StyleProp<ViewStyle> };

function Poster({ title, isSports, style }: PosterProps) {
  const isSignedIn = useSelector((state: RootState) => !!getUserData(state).isLogin);
  const picture = cardPicture(title, isSports);
  const mark = planMark(title, isSignedIn);
  return (
    <View style={[styles.poster, style]}>
      <Image
        source={picture ?? IMAGES.default_poster_image}
        contentFit={picture ? 'cover' : 'contain'}
        transition={150}
        style={StyleSheet.absoluteFill}
      />
      {!!title.strimzo_rating && (
        <View style={styles.rating}>
          <ScoreChip score={title.strimzo_rating} />
        </View>
      )}
      {mark && (
        <View testID={mark} style={styles.mark}>
          <Image source={MARKS[mark]} contentFit="contain" style={styles.markIcon} />
        </View>
      )}
    </View>
  );
}

const MARKS = { 'in your plan': IMAGES.play_green, 'with a plan': IMAGES.subscriptionBottonIconSelected };

/** Offers a first plan to those who pay nothing yet, and a bigger one to everybody else. */
function PlanActionTile() {
  const navigation = useAppNavigation();
  const plan = useSelector((state: RootState) => state.plansReducer.mySubscriptionPlans.at(0));
  const paysForPlan = !!plan && plan.price !== 0;
  return paysForPlan ? (
    <PlanTile text={UI_TEXT.upgradePlan} onPress={() => navigation.navigate('MySubscription')} />
  ) : (
    <PlanTile text={UI_TEXT.buyPlanText} onPress={() => navigation.navigate('SubscriptionPlanPage')} />
  );
}

const styles = StyleSheet.create({
  poster: { overflow: 'hidden', backgroundColor: '#322157' },
  rating: { position: 'absolute', top: 6, left: 6 },
  mark: {
    position: 'absolute',
    left: moderateScale(6),
    bottom: moderateScale(6),
    alignItems: 'center',
    justifyContent: 'center',
    width: moderateScale(20),
    height: moderateScale(20),
    borderRadius: moderateScale(4),
    backgroundColor: 'rgba(0,0,0,0.5)',
  },
  markIcon: { width: moderateScale(12), height: moderateScale(10) },
  name: { marginTop: moderateScale(6), color: color.white, fontSize: moderateScale(13) },
  facts: {
    marginTop: moderateScale(1),
    color: color.mutedText,
    fontSize: moderateScale(11),
    textTransform: 'capitalize',
  },
});
