import { memo, useState } from 'react';
import type { PartnerWidgetEntry } from '@/constants/premiumWidgets';
import type { ProviderRecord, RankingRow } from '@/constants/records';
import { useWhenConnected } from '@/platform/whenConnected';
import { CardSection } from '@/scenes/premium/cards/CardSection';
import { useCardPress } from '@/scenes/premium/cards/useCardPress';
import { loadPartnerRows } from './partnerRequests';

type PartnerWidgetSectionProps = {
  widget: PartnerWidgetEntry;
  partner: ProviderRecord;
  onSeeAll: (widget: PartnerWidgetEntry, rows: RankingRow[]) => void;
};

/** A row of what the service shows. It asks for its titles when it is drawn, and takes no room without any. */
export const PartnerWidgetSection = memo(function PartnerWidgetSection({
  widget,
  partner,
  onSeeAll,
}: PartnerWidgetSectionProps) {
  const [rows, setRows] = useState<RankingRow[]>();
  const pressCard = useCardPress('ChannelPartnerDetails', widget.title);
  useWhenConnected(async () => {
    setRows(await loadPartnerRows(partner.seourl, widget, 1).catch(() => []));
  });
  if (rows?.length === 0) return null;
  return (
    <CardSection
      title={widget.title}
      rows={rows ?? []}
      onPress={pressCard}
      onSeeAll={() => onSeeAll(widget, rows ?? [])}
    />
  );
});
