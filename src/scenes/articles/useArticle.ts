import { useState } from 'react';
import { useRoute } from '@react-navigation/native';
import { corvidApi } from '@/api/corvidApi';
import type { ApiResult } from '@/api/httpClients';
import { isNotFound } from '@/api/httpRequest';
import type { FullArticleRecord } from '@/constants/records';
import type { LoadStatus } from '@/platform/useLoad';
import { usePageLoad } from '@/components/page/usePageLoad';
import { usePageParams } from '@/utils/appNavigation';
import { reportArticleClick } from '@/components/article/openArticle';
import { shareContentDetail } from '@/components/title/options/sharing';
import { getArticleHeader, getArticleKey, getArticleKind } from './articles';

type ArticleState = { status: LoadStatus | 'notFound'; article?: FullArticleRecord };

export function useArticle() {
  const params = usePageParams<'NewsDetails'>();
  const { name: routeName } = useRoute();
  const [{ status, article }, setArticleState] = useState<ArticleState>({ status: 'loading' });
  const kind = getArticleKind(routeName, params.contentType);
  const articleKey = getArticleKey(params.seoUrl);

  async function fetchArticle(): Promise<
    ApiResult<{ result?: FullArticleRecord[]; results?: FullArticleRecord[] }>
  > {
    if (kind === 'review') return corvidApi.getReviewDetailsBySeoURL(articleKey);
    if (kind === 'listicle') return corvidApi.getListicleDetails(articleKey);
    return corvidApi.getNewsContentDetailbySeoURL(articleKey);
  }

  async function load() {
    setArticleState({ status: 'loading' });
    const { data: response, syserror } = await fetchArticle();
    // The server sends news as `results`, but reviews and listicles as `result`.
    const articles = response?.data?.results ?? response?.data?.result;
    const [loadedArticle] = articles ?? [];
    if (loadedArticle) setArticleState({ status: 'loaded', article: loadedArticle });
    else setArticleState({ status: isNotFound(syserror) || articles?.length === 0 ? 'notFound' : 'failed' });
    // Cards report taps on all other kinds of articles themselves.
    if (loadedArticle && params.contentType === 'news') reportNewsClick(loadedArticle);
  }
  usePageLoad(load);

  function reportNewsClick({ strimzo_id, movies = [], shows = [] }: FullArticleRecord) {
    const { page_name_analytics: page_name = '', event_location } = params;
    if (!event_location) return;
    const titleIds = [...shows, ...movies].map((title) => title.strimzo_id).join(',');
    reportArticleClick('news_click', strimzo_id, { page_name, event_location }, titleIds);
  }

  const header = getArticleHeader(article, params);
  return {
    kind,
    articleKey,
    status,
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
