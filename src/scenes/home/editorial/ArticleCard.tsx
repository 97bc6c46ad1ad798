import { memo } from 'react';
import { useRoute } from '@react-navigation/native';
import { EngagementCounter } from '@/account/engagementCounter';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { CompactArticleRow } from '@/components/article/CompactArticleRow';
import { LargeArticleCard } from '@/components/article/LargeArticleCard';
import { reportArticleClick, openArticleInBrowser } from '@/components/article/openArticle';
import { useAppNavigation } from '@/utils/appNavigation';
import type { NewsItem } from '@/utils/articles';
import { UNLOADABLE_IMAGE } from '@/utils/imageUrls';
import { getHomeArticleClickAction } from './articleClickActions';

type ArticleCardProps = {
  item: NewsItem;
  isFeaturedCard: boolean;
  section: string;
  titleOfWidget: string;
};

export const ArticleCard = memo(function ArticleCard({
  item,
  isFeaturedCard,
  section,
  titleOfWidget,
}: ArticleCardProps) {
  const navigation = useAppNavigation();
  const { name: routeName } = useRoute();

  const openArticle = async () => {
    const { route, appsFlyerEvent, recommenderEvent } = getHomeArticleClickAction(item.content_type);
    const event_location = `${routeName}_${titleOfWidget}`.toLowerCase().replaceAll(' ', '_');
    void EngagementCounter('article', item.strimzo_id);
    analyticsTracker.trackAppsFlyerEvents(appsFlyerEvent);
    if (recommenderEvent)
      reportArticleClick(recommenderEvent, item.strimzo_id, { page_name: routeName, event_location });
    if (await openArticleInBrowser(item)) return;
    navigation.push(route, {
      selectedItem: item,
      item,
      contentType: item.content_type,
      pageName: 'Home',
      seoUrl: item.seo_url,
      section,
      titleOfWidget,
      page_name_analytics: routeName,
      event_location,
    });
  };

  const Card = isFeaturedCard ? LargeArticleCard : CompactArticleRow;
  return (
    <Card
      posterUrl={item.coverImage || UNLOADABLE_IMAGE}
      newsHeading={item.title || item.name}
      publisher={item.publisherName}
      newsType={item.content_type}
      onPress={() => void openArticle()}
    />
  );
});
