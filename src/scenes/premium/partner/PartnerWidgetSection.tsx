import { memo, useCallback, useState } from 'react';
import { useFocusEffect } from '@react-navigation/native';
import { useWidgetOutcome } from '@/components/widget/widgetOutcomes';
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
  /** There is nothing in it to show. */
  onEmpty: (widget: PartnerWidgetEntry) => void;
};

/**
 * A row of what the service shows. Titles that could not be had are asked for again when somebody comes back to the
 * page.
 */
export const PartnerWidgetSection = memo(function PartnerWidgetSection({
  widget,
  partner,
  onSeeAll,
  onEmpty,
}: PartnerWidgetSectionProps) {
  const [rows, setRows] = useState<RankingRow[]>();
  const [hasFailed, setHasFailed] = useState(false);
  const pressCard = useCardPress('ChannelPartnerDetails', widget.title);
  const isMissing = !rows;
  useFocusEffect(
    useCallback(() => {
      if (!isMissing) return;
      const load = async () => {
        const loaded = await loadPartnerRows(partner.seourl, widget, 1);
        setRows(loaded);
        if (loaded.length === 0) onEmpty(widget);
      };
      setHasFailed(false);
      return requestWhenConnected(load, () => setHasFailed(true));
    }, [isMissing, partner.seourl, widget, onEmpty]),
  );
  const outcome = useWidgetOutcome(rows ? 'shown' : hasFailed ? 'failed' : 'coming');
  if (outcome === 'failed') return null;
  return (
    <CardSection
      title={widget.title}
      rows={rows ?? []}
      onPress={pressCard}
      onSeeAll={() => onSeeAll(widget, rows ?? [])}
    />
  );
});
