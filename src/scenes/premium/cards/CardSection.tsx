import { StyleSheet, View } from 'react-native';
import { CardRowShimmer } from '@/components/title/card/CardRowShimmer';
import { HomeSectionHeader } from '@/components/widget/HomeSectionHeader';
import { SERVICE_TILE_SHAPE } from '@/components/service/ServiceTile';
import { WIDE_CARD_WIDTH } from '@/components/title/card/WideTitleCard';
import { CardStrip } from '@/components/ui/scroll/CardStrip';
import type { RankingEntry } from '@/constants/records';
import { label, parseFromServer } from '@/constants/shapes';
import { ProviderRowShimmer } from '@/scenes/premium/skeletons';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { SubscriptionWidgetCard, type SubscriptionWidgetCardProps } from './SubscriptionWidgetCard';

type CardRowProps = Pick<SubscriptionWidgetCardProps, 'onPress' | 'showProvider'> & {
  /** Placeholders are shown while this is empty. */
  entries: readonly RankingEntry[];
  /** A row of service logos, which has no "See All" page. */
  isServiceRow?: boolean;
};

type CardSectionProps = CardRowProps & { title?: string; onSeeAll: () => void };

/** Leaves room for names with two lines, so that the page doesn't shift when the cards arrive. */
const CARDS_HEIGHT = moderateScale(160);

export const CardSection = ({ title, onSeeAll, ...rowProps }: CardSectionProps) => (
  <View>
    <HomeSectionHeader
      title={parseFromServer(label, title)}
      seeAll={!rowProps.isServiceRow}
      handleSeeAll={onSeeAll}
      sectionTitle={styles.heading}
    />
    <CardRow {...rowProps} />
  </View>
);

export const CardRow = ({ entries, isServiceRow = false, ...cardProps }: CardRowProps) => (
  <View style={isServiceRow ? styles.logos : styles.cards}>
    {entries.length > 0 ? (
      <CardStrip
        data={entries}
        cardWidth={isServiceRow ? SERVICE_TILE_SHAPE.width : WIDE_CARD_WIDTH}
        renderCard={(entry, index) => <SubscriptionWidgetCard key={index} item={entry} {...cardProps} />}
      />
    ) : (
      <View style={[styles.placeholder, isServiceRow && styles.logoPlaceholder]}>
        {isServiceRow ? <ProviderRowShimmer /> : <CardRowShimmer />}
      </View>
    )}
  </View>
);

const styles = StyleSheet.create({
  heading: { marginTop: 0 },
  logos: { height: SERVICE_TILE_SHAPE.height + moderateScale(10) },
  cards: { minHeight: CARDS_HEIGHT },
  placeholder: { maxHeight: CARDS_HEIGHT, marginLeft: PAGE_MARGIN, overflow: 'hidden' },
  logoPlaceholder: { marginTop: moderateScale(10) },
});
