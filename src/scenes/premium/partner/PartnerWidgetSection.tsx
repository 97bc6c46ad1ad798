import { memo, useState } from 'react';
import { useWidgetLoad } from '@/components/widget/widgetOutcomes';
import type { PartnerWidgetEntry } from '@/constants/premiumWidgets';
import type { ProviderRecord, RankingEntry } from '@/constants/records';
import { CardSection } from '@/scenes/premium/cards/CardSection';
import { useCardPress } from '@/scenes/premium/cards/useCardPress';
import { fetchPartnerRows } from './partnerRequests';

type PartnerWidgetSectionProps = {
  widget: PartnerWidgetEntry;
  partner: ProviderRecord;
  onSeeAll: (widget: PartnerWidgetEntry, rows: RankingEntry[]) => void;
  /** Called if the widget has no rows. */
  onEmpty: (widget: PartnerWidgetEntry) => void;
};

/** A row of titles on a service's page. */
export const PartnerWidgetSection = memo(function PartnerWidgetSection({
  widget,
  partner,
  onSeeAll,
  onEmpty,
}: PartnerWidgetSectionProps) {
  const [rows, setRows] = useState<RankingEntry[]>();
  const handleCardPress = useCardPress('ChannelPartnerDetails', widget.title);
  const load = async () => {
    const { rank: newRows = [] } = await fetchPartnerRows(partner.seourl, widget, 1);
    setRows(newRows);
    if (newRows.length === 0) onEmpty(widget);
    return true;
  };
  const outcome = useWidgetLoad(load, !!rows);
  if (outcome === 'failed') return null;
  return (
    <CardSection
      title={widget.title}
      rows={rows ?? []}
      onPress={handleCardPress}
      onSeeAll={() => onSeeAll(widget, rows ?? [])}
    />
  );
});
