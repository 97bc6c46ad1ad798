import { useCallback, useEffect, useState } from 'react';
import type { PartnerWidgetEntry } from '@/constants/premiumWidgets';
import type { ProviderRecord, RankingRow } from '@/constants/records';
import { bringInTime } from '@/platform/askAgain';
import { usePageLoad } from '@/components/page/usePageLoad';
import { otherwise } from '@/utils/caught';
import { newestRun } from '@/utils/newestRun';
import { loadPartnerSlides, loadPartnerWidgets } from './partnerRequests';

const SLIDES = 'mix_search';
/** Banner widgets are listed, but never shown. */
const isDrawn = ({ section = '' }: PartnerWidgetEntry) => !section.includes('widget_banner');

type PartnerPage = {
  load: 'waiting' | 'ready' | 'failed';
  widgets: PartnerWidgetEntry[];
  /** Undefined while loading. */
  slides?: RankingRow[];
};

/** Loads the widgets and slides of a service's page. */
export function usePartnerPage({ seourl }: ProviderRecord) {
  const [page, setPage] = useState<PartnerPage>({ load: 'waiting', widgets: [] });

  const [loads] = useState(newestRun);
  useEffect(() => loads.end, [loads]);

  const load = useCallback(async () => {
    const isNewest = loads.begin();
    setPage({ load: 'waiting', widgets: [] });
    const widgets = await loadPartnerWidgets(seourl).catch(otherwise(undefined));
    if (!isNewest()) return;
    if (!widgets) return setPage({ load: 'failed', widgets: [], slides: [] });
    setPage({
      load: 'ready',
      widgets: widgets.filter((widget) => widget.content_type !== SLIDES && isDrawn(widget)),
    });
    const banner = widgets.find(({ content_type }) => content_type?.includes(SLIDES));
    const show = (slides: RankingRow[]) => isNewest() && setPage((shown) => ({ ...shown, slides }));
    const bringSlides = async () => {
      const answer = banner && (await loadPartnerSlides(seourl, banner));
      show(answer?.rank ?? []);
      return true;
    };
    if (!(await bringInTime(bringSlides, isNewest))) show([]);
  }, [seourl, loads]);

  usePageLoad(load);
  return { ...page, reload: load };
}
