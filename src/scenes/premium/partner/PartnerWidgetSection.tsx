import { memo, useCallback, useState } from 'react';
import { useFocusEffect } from '@react-navigation/native';
import type { PartnerWidgetEntry } from '@/constants/premiumWidgets';
import type { ProviderRecord, RankingRow } from '@/constants/records';
import { requestWhenConnected } from '@/platform/whenConnected';
import { CardSection } from '@/scenes/premium/cards/CardSection';
import { useCardPress } from '@/scenes/premium/cards/useCardPress';
import { loadPartnerRows } from './partnerRequests';

type PartnerWidgetSectionProps = {
  widget: PartnerWidgetEntry;
  partner: ProviderRecord;
  onSeeAll: (widget: PartnerWidgetEntry, rows: RankingRow[]) => void;
};

/**
 * A row of what the service shows, which takes no room when there is nothing in it. Titles that could not be had are
 * asked for again when somebody comes back to the page.
 */
export const PartnerWidgetSection = memo(function PartnerWidgetSection({
  widget,
  partner,
  onSeeAll,
}: PartnerWidgetSectionProps) {
  const [rows, setRows] = useState<RankingRow[]>();
  const pressCard = useCardPress('ChannelPartnerDetails', widget.title);
  const isMissing = !rows;
  useFocusEffect(
    useCallback(() => {
      if (!isMissing) return;
      return requestWhenConnected(() => loadPartnerRows(partner.seourl, widget, 1).then(setRows));
    }, [isMissing, partner.seourl, widget]),
  );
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
