import { useCallback, useEffect, useState } from 'react';
import type { PartnerWidgetEntry } from '@/constants/premiumWidgets';
import type { ProviderRecord, RankingEntry } from '@/constants/records';
import { loadWithRetry } from '@/platform/retry';
import { usePageLoad } from '@/components/page/usePageLoad';
import { fallbackTo } from '@/utils/caughtErrors';
import { createTaskTracker } from '@/utils/taskTracker';
import { fetchPartnerSlides, loadPartnerWidgets } from './partnerRequests';

const SLIDES_WIDGET_CONTENT_TYPE = 'mix_search';
/** The server's list may contain banner widgets, which this page doesn't show. */
const isBannerWidget = ({ section = '' }: PartnerWidgetEntry) => section.includes('widget_banner');

type PartnerPageState = {
  status: 'loading' | 'loaded' | 'failed';
  widgets: PartnerWidgetEntry[];
  /** Undefined while loading. */
  slides?: RankingEntry[];
};

export function usePartnerPage({ seourl }: ProviderRecord) {
  const [page, setPage] = useState<PartnerPageState>({ status: 'loading', widgets: [] });

  const [loadTracker] = useState(createTaskTracker);
  useEffect(() => loadTracker.cancel, [loadTracker]);

  const load = useCallback(async () => {
    const isLatest = loadTracker.start();
    setPage({ status: 'loading', widgets: [] });
    const widgets = await loadPartnerWidgets(seourl).catch(fallbackTo(undefined));
    if (!isLatest()) return;
    if (!widgets) return setPage({ status: 'failed', widgets: [], slides: [] });
    setPage({
      status: 'loaded',
      widgets: widgets.filter(
        (widget) => widget.content_type !== SLIDES_WIDGET_CONTENT_TYPE && !isBannerWidget(widget),
      ),
    });
    const slidesWidget = widgets.find(({ content_type }) =>
      content_type?.includes(SLIDES_WIDGET_CONTENT_TYPE),
    );
    const setSlides = (slides: RankingEntry[]) =>
      isLatest() && setPage((previous) => ({ ...previous, slides }));
    const loadSlides = async () => {
      const response = slidesWidget && (await fetchPartnerSlides(seourl, slidesWidget));
      setSlides(response?.rank ?? []);
      return true;
    };
    if (!(await loadWithRetry(loadSlides, isLatest))) setSlides([]);
  }, [seourl, loadTracker]);

  usePageLoad(load);
  return { ...page, reload: load };
}
