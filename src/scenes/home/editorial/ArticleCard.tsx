import { memo } from 'react';
import { useRoute } from '@react-navigation/native';
import { signedInUserId } from '@/account/currentUser';
import { EngagementCounter } from '@/account/engagementCounter';
import { getUserSubscription } from '@/account/subscriptionService';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { logREAnalytics } from '@/analytics/logREAnalytics';
import { articleWebAddress } from '@/components/article/articleLinks';
import { CompactArticleRow } from '@/components/article/CompactArticleRow';
import { LargeArticleCard } from '@/components/article/LargeArticleCard';
import { openInAppBrowser } from '@/components/ui/openInAppBrowser';
import { useAppNavigation } from '@/utils/appNavigation';
import type { NewsItem } from '@/utils/articles';
import { decodeHTMLEntities } from '@/utils/text';
import { articleClick } from './articleClicks';

type ArticleCardProps = {
  item: NewsItem;
  isFeaturedCard?: boolean;
  pageName: string;
  section?: string;
  titleOfWidget?: string;
};

/** An article on Home. */
export const ArticleCard = memo(function ArticleCard({
  item,
  isFeaturedCard = false,
  pageName,
  section = 'News',
  titleOfWidget = '',
}: ArticleCardProps) {
  const navigation = useAppNavigation();
  const { name: routeName } = useRoute();

  const open = async () => {
    const { route, clicked, engineEvent } = articleClick(item.content_type);
    const event_location = `${routeName}_${titleOfWidget}`.toLowerCase().replaceAll(' ', '_');
    void EngagementCounter('article', item.strimzo_id);
    analyticsTracker.trackAppsFlyerEvents(clicked, { eventCategory: clicked });
    if (engineEvent) {
      const { strimzo_id } = item;
      logREAnalytics(
        engineEvent,
        {
          strimzo_id,
          formatted_id: strimzo_id,
          page_name: routeName,
          event_location,
          title_strimzo_id: strimzo_id,
        },
        signedInUserId(),
      );
    }
    const webAddress = articleWebAddress(item, !!(await getUserSubscription()));
    if (webAddress) return openInAppBrowser(webAddress);
    navigation.navigate(route, {
      selectedItem: item,
      item,
      contentType: item.content_type,
      pageName,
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
      posterUrl={item.coverImage || 'https://'}
      newsHeading={decodeHTMLEntities(item.title || item.name || '')}
      publisher={item.publisherName}
      newsType={item.content_type}
      onPress={() => void open()}
    />
  );
});
