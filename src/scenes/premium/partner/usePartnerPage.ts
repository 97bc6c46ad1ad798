import { useCallback, useEffect, useState } from 'react';
import type { PartnerWidgetEntry } from '@/constants/premiumWidgets';
import type { ProviderRecord, RankingRow } from '@/constants/records';
import { loadWithRetry } from '@/platform/retry';
import { usePageLoad } from '@/components/page/usePageLoad';
import { fallbackTo } from '@/utils/caughtErrors';
import { createRunTracker } from '@/utils/runTracker';
import { fetchPartnerSlides, loadPartnerWidgets } from './partnerRequests';

const SLIDES_TYPE = 'mix_search';
/** Banner widgets are listed, but never shown. */
const isShown = ({ section = '' }: PartnerWidgetEntry) => !section.includes('widget_banner');

type PartnerPageState = {
  load: 'waiting' | 'ready' | 'failed';
  widgets: PartnerWidgetEntry[];
  /** Undefined while loading. */
  slides?: RankingRow[];
};

/** Loads the widgets and slides of a service's page. */
export function usePartnerPage({ seourl }: ProviderRecord) {
  const [page, setPage] = useState<PartnerPageState>({ load: 'waiting', widgets: [] });

  const [loads] = useState(createRunTracker);
  useEffect(() => loads.end, [loads]);

  const load = useCallback(async () => {
    const isNewest = loads.begin();
    setPage({ load: 'waiting', widgets: [] });
    const widgets = await loadPartnerWidgets(seourl).catch(fallbackTo(undefined));
    if (!isNewest()) return;
    if (!widgets) return setPage({ load: 'failed', widgets: [], slides: [] });
    setPage({
      load: 'ready',
      widgets: widgets.filter((widget) => widget.content_type !== SLIDES_TYPE && isShown(widget)),
    });
    const banner = widgets.find(({ content_type }) => content_type?.includes(SLIDES_TYPE));
    const show = (slides: RankingRow[]) => isNewest() && setPage((shown) => ({ ...shown, slides }));
    const bringSlides = async () => {
      const answer = banner && (await fetchPartnerSlides(seourl, banner));
      show(answer?.rank ?? []);
      return true;
    };
    if (!(await loadWithRetry(bringSlides, isNewest))) show([]);
  }, [seourl, loads]);

  usePageLoad(load);
  return { ...page, reload: load };
}
