import { useState } from 'react';
import { useSelector } from 'react-redux';
import { currentClientId } from '@/account/currentUser';
import { unlessUserChanged } from '@/account/userRequests';
import { useWidgetLoad } from '@/components/widget/widgetOutcomes';
import type { PremiumWidgetEntry } from '@/constants/premiumWidgets';
import type { RankingRow } from '@/constants/records';
import { deviceInfo } from '@/platform/deviceInfo';
import { fetchRanking, PAGE_SIZE, getRankingUrl } from '@/scenes/premium/rankingRequest';
import { subscriptionWidgetListdata } from '@/store/actions/user';
import type { RootState } from '@/store/rootReducers';
import { store } from '@/store/store';
import { isBannerWidget } from './premiumTemplates';

const NO_ROWS: RankingRow[] = [];
const MAX_SLIDES = 30;

/** Only rows of a slider have a `content_type`. */
const SLIDE_KINDS = ['banner', 'movie', 'show', 'subscription_plan'];
const areSlides = (rows: RankingRow[]) =>
  rows.some(({ content_type = '' }) => SLIDE_KINDS.includes(content_type));

const cachedRows = (state: RootState, section?: string) =>
  state.subscriptionWidgetList.subscriptionWidListData.data.find(
    ({ section_type }) => section_type === section,
  )?.data;

/** Rows depend on the user's progress and plans. If the user changes in the meantime, they are requested again. */
async function fetchRows(widget: PremiumWidgetEntry): Promise<RankingRow[]> {
  const limit = isBannerWidget(widget.template_name) ? MAX_SLIDES : PAGE_SIZE;
  const request = fetchRanking(getRankingUrl(widget, 1, limit), { device_id: deviceInfo.uniqueId() });
  const answer = await unlessUserChanged(request);
  return answer ? (answer.rank ?? []) : fetchRows(widget);
}

/** Loads a widget's rows: slides, or cards, which are cached for all Premium pages. */
export function useSectionRows(widget: PremiumWidgetEntry) {
  const { section, title } = widget;
  const cards = useSelector((state: RootState) => cachedRows(state, section)) ?? NO_ROWS;
  const [slides, setSlides] = useState(NO_ROWS);
  const load = async () => {
    const rows = await fetchRows(widget);
    const isSlider = areSlides(rows);
    setSlides(isSlider ? rows : NO_ROWS);
    if (!isSlider)
      store.dispatch(subscriptionWidgetListdata({ section_type: section, section_title: title, data: rows }));
    return true;
  };
  // Signing in or out clears the cached cards.
  const person = useSelector(currentClientId);
  const outcome = useWidgetLoad(load, cards.length > 0 || slides.length > 0, `${section} ${person}`);
  return {
    cards,
    slides,
    isEmpty: outcome === 'empty',
    isMissing: outcome === 'empty' || outcome === 'failed',
  };
}
