import { memo } from 'react';
import { EngagementCounter } from '@/account/engagementCounter';
import { useAppNavigation } from '@/utils/appNavigation';
import type { NewsItem } from '@/utils/articles';
import { UNLOADABLE_IMAGE } from '@/utils/imageUrls';
import { CompactArticleRow } from './CompactArticleRow';
import { LargeArticleCard } from './LargeArticleCard';
import { reportArticleClick, openArticleInBrowser } from './openArticle';
import { getArticleClickAction, getArticleClickLocation } from './articleClickActions';

type ArticleStripCardProps = {
  item: NewsItem;
  isFeaturedCard?: boolean;
  pageName?: string;
  titleOfWidget?: string;
};

export const ArticleStripCard = memo(function ArticleStripCard({
  item,
  isFeaturedCard = false,
  pageName = '',
  titleOfWidget,
}: ArticleStripCardProps) {
  const navigation = useAppNavigation();
  const kind = item.news_type || item.content_type;
  const publisher = item.publisherName || item.publisher;

  const openArticle = async () => {
    const { route, event, listName } = getArticleClickAction(kind);
    const event_location = getArticleClickLocation(listName, titleOfWidget);
    void EngagementCounter('article', item.strimzo_id);
    if (event) reportArticleClick(event, item.strimzo_id, { page_name: listName, event_location });
    if (await openArticleInBrowser({ ...item, publisher })) return;
    // Use `push`, because the current page may be an article too.
    navigation.push(route, {
      selectedItem: item,
      item,
      contentType: kind,
      pageName,
      seoUrl: item.seo_url,
      titleOfWidget,
      page_name_analytics: listName,
      event_location: titleOfWidget === undefined ? '' : event_location,
    });
  };

  const Card = isFeaturedCard ? LargeArticleCard : CompactArticleRow;
  return (
    <Card
      posterUrl={item.coverImage || UNLOADABLE_IMAGE}
      newsHeading={item.title || item.name}
      publisher={publisher}
      newsType={kind}
      onPress={() => void openArticle()}
    />
  );
});
