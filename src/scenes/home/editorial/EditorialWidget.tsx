import { ArticleListSkeleton } from '@/components/article/ArticleListSkeleton';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { HomeSectionHeader } from '@/components/widget/HomeSectionHeader';
import { HOME_SCREEN_SECTIONS } from '@/constants/homeWidgets';
import { actionDispatch } from '@/context-store/contextStore';
import { useContextStore } from '@/context-store/StoreProvider';
import * as smartlook from '@/platform/measuring/smartlook';
import { useWhenConnected } from '@/platform/whenConnected';
import { useAppNavigation } from '@/utils/appNavigation';
import type { NewsItem } from '@/utils/articles';
import { ArticleList } from './ArticleList';
import { loadArticles, slotOf } from './editorialWidgets';

type EditorialWidgetProps = {
  title: string;
  section: string;
  /** The kind of article, as events and the news room call it. */
  contentType: 'news' | 'interview' | 'listicles';
  /** The list of the news room that "See All" opens. */
  source: 'News' | 'Interviews' | 'Listicles';
  is_language_specific?: boolean;
};

const { QUIZ, PODCAST } = HOME_SCREEN_SECTIONS;
/** These widgets come up when they have something to show, and not before. */
const SILENT: string[] = [QUIZ, PODCAST];

/** The latest articles of one kind. */
export function EditorialWidget({
  title,
  section,
  contentType,
  source,
  is_language_specific = false,
}: EditorialWidgetProps) {
  const navigation = useAppNavigation();
  const slot = slotOf(section);
  const list = useContextStore((state) => slot && state.home[slot]);

  useWhenConnected(() => loadArticles(section, is_language_specific));

  if (!list) return null;
  const isLoading = list.loading && !SILENT.includes(section);
  const articles = list.data as NewsItem[];

  const openNewsRoom = () => {
    void analyticsTracker.screenView(`/${contentType}`, `/${contentType}/Home/${title}`);
    void analyticsTracker.screenView(`/${title}`, `/Home/${title}`);
    analyticsTracker.track('refine_click_content_seeall', {
      eventAction: `${contentType} `,
    });
    actionDispatch('INITIATE_NEWS_ROOM_CONTENTS');
    smartlook.navigation('HomeScreen', 'exit');
    navigation.navigate('NewsRoom', { source, contentType, pageName: 'Home', titleOfWidget: title });
  };
  return (
    <>
      <HomeSectionHeader
        title={title}
        showHeader={isLoading || articles.length > 0}
        seeAll
        handleSeeAll={openNewsRoom}
      />
      {isLoading ? (
        <ArticleListSkeleton />
      ) : (
        articles.length > 0 && (
          <ArticleList newsItems={articles} pageName="Home" section={section} title={title} />
        )
      )}
    </>
  );
}
