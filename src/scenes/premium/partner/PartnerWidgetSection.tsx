import { memo, useState } from 'react';
import { useWidgetLoad } from '@/components/widget/widgetOutcomes';
import type { PartnerWidgetEntry } from '@/constants/premiumWidgets';
import type { ProviderRecord, RankingEntry } from '@/constants/records';
import { CardSection } from '@/scenes/premium/cards/CardSection';
import { useCardPress } from '@/scenes/premium/cards/useCardPress';
import { fetchPartnerEntries } from './partnerRequests';

type PartnerWidgetSectionProps = {
  widget: PartnerWidgetEntry;
  partner: ProviderRecord;
  onSeeAll: (widget: PartnerWidgetEntry, entries: RankingEntry[]) => void;
  onEmpty: (widget: PartnerWidgetEntry) => void;
};

export const PartnerWidgetSection = memo(function PartnerWidgetSection({
  widget,
  partner,
  onSeeAll,
  onEmpty,
}: PartnerWidgetSectionProps) {
  const [entries, setEntries] = useState<RankingEntry[]>();
  const handleCardPress = useCardPress('ChannelPartnerDetails', widget.title);
  const load = async () => {
    const { rank: newEntries = [] } = await fetchPartnerEntries(partner.seourl, widget);
    setEntries(newEntries);
    if (newEntries.length === 0) onEmpty(widget);
    return true;
  };
  const outcome = useWidgetLoad(load, !!entries);
  if (outcome === 'failed') return null;
  return (
    <CardSection
      title={widget.title}
      entries={entries ?? []}
      onPress={handleCardPress}
      onSeeAll={() => onSeeAll(widget, entries ?? [])}
    />
  );
});
