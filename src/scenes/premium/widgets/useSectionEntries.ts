import { useState } from 'react';
import { useSelector } from 'react-redux';
import { getCurrentClientId } from '@/account/currentUser';
import { unlessUserChanged } from '@/account/userRequests';
import { useWidgetLoad } from '@/components/widget/widgetOutcomes';
import type { PremiumWidgetEntry } from '@/constants/premiumWidgets';
import type { RankingEntry } from '@/constants/records';
import { deviceInfo } from '@/platform/deviceInfo';
import { fetchRanking, RANKING_PAGE_SIZE, getRankingUrl } from '@/scenes/premium/rankingRequest';
import { subscriptionWidgetListdata } from '@/store/actions/user';
import type { RootState } from '@/store/rootReducers';
import { store } from '@/store/store';
import { isBannerTemplate } from './premiumTemplates';

const NO_ENTRIES: RankingEntry[] = [];
const MAX_SLIDES = 30;

/** If any entry has one of these types, the list is for a slider. Entries for cards have no `content_type`. */
const SLIDE_CONTENT_TYPES = ['banner', 'movie', 'show', 'subscription_plan'];
const areSlides = (entries: RankingEntry[]) =>
  entries.some(({ content_type = '' }) => SLIDE_CONTENT_TYPES.includes(content_type));

const selectCachedEntries = (state: RootState, section?: string) =>
  state.subscriptionWidgetList.subscriptionWidListData.data.find(
    ({ section_type }) => section_type === section,
  )?.data;

/** The entries depend on the user, so this fetches them again if the user changes during the request. */
async function fetchEntries(widget: PremiumWidgetEntry): Promise<RankingEntry[]> {
  const limit = isBannerTemplate(widget.template_name) ? MAX_SLIDES : RANKING_PAGE_SIZE;
  const request = fetchRanking(getRankingUrl(widget, { limit }), { device_id: deviceInfo.uniqueId() });
  const response = await unlessUserChanged(request);
  return response ? (response.rank ?? []) : fetchEntries(widget);
}

/** Loads a widget's entries: slides or cards. Cards are cached in the store. */
export function useSectionEntries(widget: PremiumWidgetEntry) {
  const { section, title } = widget;
  const cards = useSelector((state: RootState) => selectCachedEntries(state, section)) ?? NO_ENTRIES;
  const [slides, setSlides] = useState(NO_ENTRIES);
  const load = async () => {
    const entries = await fetchEntries(widget);
    const isSlider = areSlides(entries);
    setSlides(isSlider ? entries : NO_ENTRIES);
    if (!isSlider)
      store.dispatch(
        subscriptionWidgetListdata({ section_type: section, section_title: title, data: entries }),
      );
    return true;
  };
  // Signing in or out clears the cached cards, so load new ones.
  const clientId = useSelector(getCurrentClientId);
  const outcome = useWidgetLoad(load, cards.length > 0 || slides.length > 0, `${section} ${clientId}`);
  return { cards, slides, outcome };
}
