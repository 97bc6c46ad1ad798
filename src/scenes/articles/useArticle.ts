import { useState } from 'react';
import { useRoute } from '@react-navigation/native';
import { corvidApi } from '@/api/corvidApi';
import type { ApiResult } from '@/api/httpClients';
import { isNotFound } from '@/api/plainRequest';
import type { FullArticleRecord } from '@/constants/records';
import type { LoadState } from '@/platform/useLoad';
import { usePageLoad } from '@/components/page/usePageLoad';
import { usePageParams } from '@/utils/appNavigation';
import { reportArticleClick } from '@/components/article/openArticle';
import { shareContentDetail } from '@/components/title/options/sharing';
import { getArticleHeader, getArticleKey, getArticleKind } from './articles';

type ArticleState = { state: LoadState | 'gone'; article?: FullArticleRecord };

/** Loads the article that the page was opened for. */
export function useArticle() {
  const params = usePageParams<'NewsDetails'>();
  const { name: routeName } = useRoute();
  const [{ state, article }, setArticleState] = useState<ArticleState>({ state: 'loading' });
  const kind = getArticleKind(routeName, params.contentType);
  const key = getArticleKey(params.seoUrl);

  async function fetchArticle(): Promise<
    ApiResult<{ result?: FullArticleRecord[]; results?: FullArticleRecord[] }>
  > {
    if (kind === 'review') return corvidApi.getReviewDetailsBySeoURL(key);
    if (kind === 'listicle') return corvidApi.getListicleDetails(key);
    return corvidApi.getNewsContentDetailbySeoURL(key);
  }

  async function load() {
    setArticleState({ state: 'loading' });
    const { data: response, syserror } = await fetchArticle();
    const articles = response?.data?.results ?? response?.data?.result;
    const [loadedArticle] = articles ?? [];
    if (loadedArticle) setArticleState({ state: 'loaded', article: loadedArticle });
    else setArticleState({ state: isNotFound(syserror, articles) ? 'gone' : 'failed' });
    // For other kinds, the cards report the tap themselves.
    if (loadedArticle && params.contentType === 'news') reportNewsClick(loadedArticle);
  }
  usePageLoad(load);

  function reportNewsClick({ strimzo_id, movies = [], shows = [] }: FullArticleRecord) {
    const { page_name_analytics: page_name = '', event_location } = params;
    if (!event_location) return;
    const titles = [...shows, ...movies].map((title) => title.strimzo_id).join(',');
    reportArticleClick('news_click', strimzo_id, { page_name, event_location }, titles);
  }

  const header = getArticleHeader(article, params);
  return {
    kind,
    key,
    state,
    article,
    header,
    share() {
      if (!article?.permalink) return;
      const { permalink, cover_image, content_type = kind } = article;
      shareContentDetail(header.headline, permalink, cover_image?.url, content_type);
    },
    load,
  };
}
