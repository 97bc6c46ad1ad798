import { memo } from 'react';
import { useIsSignedIn } from '@/account/currentUser';
import { isFreePack } from '@/account/plans/isFreePack';
import { useActivePlan, useHasActiveOrLoadingPlan } from '@/account/plans/useActivePlan';
import { PlanTile } from '@/components/plan/PlanTile';
import { ServiceTile } from '@/components/service/ServiceTile';
import { WIDE_CARD_WIDTH, WideTitleCard } from '@/components/title/card/WideTitleCard';
import type { RankingEntry, TitleRecord } from '@/constants/records';
import { UI_TEXT } from '@/theme/uiText';
import { useAppNavigation } from '@/utils/appNavigation';
import { getCardCaption, getCardImage, getPlanBadge, getEntryRecord, type CardRecord } from './widgetCards';

export type SubscriptionWidgetCardProps = {
  item: RankingEntry | TitleRecord;
  onPress: (record: CardRecord) => void;
  /** Whether the caption names the title's first service instead of its language. Ignored with `isSports`. */
  showProvider?: boolean;
  /** Whether `item` is the sports record itself, not an entry that contains it. */
  isSports?: boolean;
  width?: number;
  borderRadius?: number;
};

/** The card for one entry of a Premium list: a title, a match, a partner service or a plan offer. */
export const SubscriptionWidgetCard = memo(function SubscriptionWidgetCard({
  item: entry,
  onPress,
  showProvider = false,
  isSports = false,
  width = WIDE_CARD_WIDTH,
  borderRadius = 6,
}: SubscriptionWidgetCardProps) {
  const isSignedIn = useIsSignedIn();
  if ('upgrade_plan' in entry && entry.upgrade_plan) return <PlanOfferTile />;
  const record = isSports ? (entry as CardRecord) : getEntryRecord(entry);
  if (!record) return null;
  if ('provider' in entry && entry.provider === record)
    return <ServiceTile service={entry.provider} onPress={() => onPress(record)} />;

  const title: TitleRecord = record;
  return (
    <WideTitleCard
      name={title.name}
      caption={getCardCaption(title, { withService: showProvider && !isSports })}
      imageUrl={getCardImage(title, { isSports })}
      rating={title.strimzo_rating}
      planBadge={getPlanBadge(title, isSignedIn)}
      width={width}
      borderRadius={borderRadius}
      onPress={() => onPress(title)}
    />
  );
});

function PlanOfferTile() {
  const navigation = useAppNavigation();
  const plan = useActivePlan();
  const hasPaidPlan = useHasActiveOrLoadingPlan() && !isFreePack(plan);
  return hasPaidPlan ? (
    <PlanTile text={UI_TEXT.upgradePlan} onPress={() => navigation.navigate('MySubscription')} />
  ) : (
    <PlanTile text={UI_TEXT.buyPlanText} onPress={() => navigation.navigate('SubscriptionPlanPage')} />
  );
}
