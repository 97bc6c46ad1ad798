import { useCallback, useRef, useState } from 'react';
import { useFocusEffect } from '@react-navigation/native';
import { useSelector } from 'react-redux';
import { ownAnswer } from '@/account/ownAnswer';
import { useWidgetOutcome } from '@/components/widget/widgetOutcomes';
import type { PremiumWidgetEntry } from '@/constants/premiumWidgets';
import type { RankingRow } from '@/constants/records';
import { deviceInfo } from '@/platform/deviceInfo';
import { requestWhenConnected } from '@/platform/whenConnected';
import { loadRows, PAGE_LENGTH, rankingAddress } from '@/scenes/premium/rankingRequest';
import { subscriptionWidgetListdata } from '@/store/actions/user';
import type { RootState } from '@/store/rootReducers';
import { store } from '@/store/store';
import { isBannerWidget } from './premiumTemplates';

const NO_ROWS: RankingRow[] = [];
const MOST_SLIDES = 30;

/** Only the rows of a slider name their kind. */
const SLIDE_KINDS = ['banner', 'movie', 'show', 'subscription_plan'];
const areSlides = (rows: RankingRow[]) =>
  rows.some(({ content_type = '' }) => SLIDE_KINDS.includes(content_type));

const cachedRows = (state: RootState, section?: string) =>
  state.subscriptionWidgetList.subscriptionWidListData.data.find(
    ({ section_type }) => section_type === section,
  )?.data;

/** Rows show what a person has begun and can watch, so whoever is here after them gets their own. */
async function rowsOf(widget: PremiumWidgetEntry): Promise<RankingRow[]> {
  const limit = isBannerWidget(widget.template_name) ? MOST_SLIDES : PAGE_LENGTH;
  const request = loadRows(rankingAddress(widget, 1, limit), { device_id: deviceInfo.uniqueId() });
  return (await ownAnswer(request)) ?? rowsOf(widget);
}

/**
 * The rows of a widget: slides, or cards, which all Premium pages share. Whatever is still missing is asked for again
 * each time somebody comes back to the tab.
 */
export function useSectionRows(widget: PremiumWidgetEntry) {
  const { section, title } = widget;
  const cards = useSelector((state: RootState) => cachedRows(state, section)) ?? NO_ROWS;
  const [slides, setSlides] = useState(NO_ROWS);
  const [isEmpty, setIsEmpty] = useState(false);
  const [hasFailed, setHasFailed] = useState(false);
  const hasOwnCards = useRef(false);

  const load = useCallback(async () => {
    const rows = await rowsOf(widget);
    setIsEmpty(rows.length === 0);
    if (rows.length === 0) return;
    if (areSlides(rows)) return setSlides(rows);
    hasOwnCards.current = true;
    store.dispatch(subscriptionWidgetListdata({ section_type: section, section_title: title, data: rows }));
  }, [widget, section, title]);

  useFocusEffect(
    useCallback(() => {
      // A sign-in empties what the pages share, and may still fail.
      if (hasOwnCards.current && cachedRows(store.getState(), section)) return;
      setHasFailed(false);
      return requestWhenConnected(load, () => setHasFailed(true));
    }, [load, section]),
  );
  const isShown = cards.length > 0 || slides.length > 0;
  const outcome = useWidgetOutcome(isShown ? 'shown' : isEmpty ? 'empty' : hasFailed ? 'failed' : 'coming');
  return { cards, slides, isEmpty, isMissing: outcome === 'empty' || outcome === 'failed' };
}
