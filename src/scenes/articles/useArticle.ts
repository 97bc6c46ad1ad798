import { useState } from 'react';
import { useRoute } from '@react-navigation/native';
import { corvidApi } from '@/api/corvidApi';
import type { FullArticleRecord } from '@/constants/records';
import { usePageLoad } from '@/components/page/usePageLoad';
import { usePageParams } from '@/utils/appNavigation';
import { logArticleClick } from '@/components/article/openArticle';
import { shareContentDetail } from '@/components/title/options/sharing';
import { articleHead, articleKey, articleKind, type ArticleKind } from './articles';

type Load = { state: 'waiting' | 'ready' | 'failed'; article?: FullArticleRecord };

/** The article that the page was opened with. */
export function useArticle() {
  const params = usePageParams<'NewsDetails'>();
  const { name: routeName } = useRoute();
  const [{ state, article }, setLoad] = useState<Load>({ state: 'waiting' });
  const kind = articleKind(routeName, params.contentType);
  const key = articleKey(params.seoUrl);

  const ask: Record<ArticleKind, (key: string) => Promise<FullArticleRecord[] | undefined>> = {
    article: async (key) => (await corvidApi.getNewsContentDetailbySeoURL(key)).data?.data?.results,
    review: async (key) => (await corvidApi.getReviewDetailsBySeoURL(key)).data?.data?.result,
    listicle: async (key) => (await corvidApi.getListicleDetails(key)).data?.data?.result,
  };

  async function load() {
    setLoad({ state: 'waiting' });
    const [loaded] = (await ask[kind](key)) ?? [];
    setLoad(loaded ? { state: 'ready', article: loaded } : { state: 'failed' });
    if (loaded && kind === 'article') reportReading(loaded);
  }
  usePageLoad(load);

  function reportReading({ strimzo_id, movies = [], shows = [] }: FullArticleRecord) {
    const { page_name_analytics: page_name = '', event_location } = params;
    if (!event_location) return;
    const titles = [...shows, ...movies].map((title) => title.strimzo_id).join(',');
    logArticleClick('news_click', strimzo_id, { page_name, event_location }, titles);
  }

  const head = articleHead(article, params);
  return {
    kind,
    key,
    state,
    article,
    head,
    share() {
      if (!article?.permalink) return;
      const { permalink, cover_image, content_type = kind } = article;
      shareContentDetail(head.headline, permalink, cover_image?.url, content_type);
    },
    load,
  };
}
