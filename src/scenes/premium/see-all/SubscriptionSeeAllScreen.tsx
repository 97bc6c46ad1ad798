import { useState } from 'react';
import type { SeeAllList } from '@/constants/pageParams';
import type { RankingEntry } from '@/constants/records';
import { useCardPress } from '@/scenes/premium/cards/useCardPress';
import { fetchRanking } from '@/scenes/premium/rankingRequest';
import { usePageParams } from '@/utils/appNavigation';
import { getLinkFromEvent } from '@/utils/urls';
import { CardGridPage } from './CardGridPage';
import { parseListLink, createPageFetcher } from './seeAllPages';
import { useEntryPaging } from './useEntryPaging';

/** A full list from the Premium tab, from a sports page or from a link. */
export function SubscriptionSeeAllScreen() {
  const { item = {}, pageName, event } = usePageParams<'SubscriptionSeeAll'>();
  const link = pageName === 'notification' ? getLinkFromEvent(event) : '';
  // A link may switch the open page to another list. The new key then resets the state.
  const { section_title, section, strimzoId } = item;
  const listKey = [section_title, section, strimzoId].join('/');
  return link ? <LinkedGrid key={link} link={link} /> : <ListGrid key={listKey} list={item} />;
}

function ListGrid({ list }: { list: SeeAllList }) {
  const { section_title: title = '', isSports = false } = list;
  const [fetchPage] = useState(() => createPageFetcher(list));
  const paging = useEntryPaging(list.data ?? [], fetchPage);
  const handleCardPress = useCardPress(isSports ? 'SportsSeeAll' : 'SubscriptionSeeAll', title);
  return (
    <CardGridPage {...paging} title={title} isSports={isSports} showProvider onPress={handleCardPress} />
  );
}

const NO_ENTRIES: RankingEntry[] = [];

function LinkedGrid({ link }: { link: string }) {
  const [{ title, getPageUrl }] = useState(() => parseListLink(link));
  const paging = useEntryPaging(NO_ENTRIES, (page) => fetchRanking(getPageUrl(page)));
  const handleCardPress = useCardPress('SubscriptionSeeAll', title);
  return <CardGridPage {...paging} title={title} showProvider onPress={handleCardPress} />;
}
