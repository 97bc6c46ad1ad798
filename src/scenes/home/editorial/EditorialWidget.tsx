import { ArticleListSkeleton } from '@/components/article/ArticleListSkeleton';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { HomeSectionHeader } from '@/components/widget/HomeSectionHeader';
import { useWidgetLoad } from '@/components/widget/widgetOutcomes';
import { HOME_SCREEN_SECTIONS } from '@/constants/homeWidgets';
import { actionDispatch } from '@/context-store/contextStore';
import { useContextStore } from '@/context-store/StoreProvider';
import * as smartlook from '@/platform/analytics/smartlook';
import { useAppNavigation } from '@/utils/appNavigation';
import type { NewsItem } from '@/utils/articles';
import type { HomeWidgetProps } from '../homeWidgetProps';
import { ArticleList } from './ArticleList';
import { loadArticles, getArticlesStoreKey } from './sectionArticles';

type EditorialWidgetProps = HomeWidgetProps & {
  /** The kind of article, for analytics events and the newsroom. */
  contentType: 'news' | 'interview' | 'listicles';
  /** The newsroom list that "See All" opens. */
  source: 'News' | 'Interviews' | 'Listicles';
};

/** The latest articles of one kind. */
export function EditorialWidget({
  title,
  section,
  contentType,
  source,
  is_language_specific,
}: EditorialWidgetProps) {
  const navigation = useAppNavigation();
  const storeKey = getArticlesStoreKey(section);
  const list = useContextStore((state) => storeKey && state.home[storeKey]);

  const outcome = useWidgetLoad(() => loadArticles(section, is_language_specific), !!list?.data.length);

  // The store has no articles for unknown sections.
  if (!list) return null;
  const articles = list.data as NewsItem[];

  const openNewsRoom = () => {
    void analyticsTracker.screenView(`/${contentType}`, `/${contentType}/Home/${title}`);
    void analyticsTracker.screenView(`/${title}`, `/Home/${title}`);
    analyticsTracker.track('refine_click_content_seeall', {
      // The trailing space is part of the reported value.
      eventAction: `${contentType} `,
    });
    actionDispatch('INITIATE_NEWS_ROOM_CONTENTS');
    smartlook.trackNavigation('HomeScreen', 'exit');
    navigation.push('NewsRoom', { source, contentType, pageName: 'Home', titleOfWidget: title });
  };
  return (
    <>
      {(outcome === 'loading' || outcome === 'shown') && (
        <HomeSectionHeader title={title} seeAll handleSeeAll={openNewsRoom} />
      )}
      {outcome === 'loading' && (
        <ArticleListSkeleton hasPublisher={section !== HOME_SCREEN_SECTIONS.LISTICLES} />
      )}
      {outcome === 'shown' && <ArticleList newsItems={articles} section={section} title={title} />}
    </>
  );
}
