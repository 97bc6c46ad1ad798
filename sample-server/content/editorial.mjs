import {
  articles,
  findArticle,
  interviews,
  listicles,
  findListicle,
  news,
  podcasts,
  quizzes,
  reviews,
  getTitleReviews,
  findReview,
} from '../catalogue/editorial.mjs';
import { findTitle } from '../catalogue/titles.mjs';
import { paginate, paginateRanking } from './paging.mjs';

const getDay = ({ published_on }) => published_on.slice(0, 10);
/** Requests for news also return quizzes and podcasts. */
const newsQuizzesAndPodcasts = [...news, ...quizzes, ...podcasts].sort((a, b) =>
  getDay(b).localeCompare(getDay(a)),
);

// The newsroom requests "review", but article pages request "reviews".
const ARTICLES_BY_TYPE = {
  news: newsQuizzesAndPodcasts,
  interview: interviews,
  interviews,
  review: reviews,
  reviews,
  listicle: listicles,
  listicles,
};
const toList = (record) => (record ? [record] : []);

/** Requests identify a publisher by its code, name or display name. Articles without a publisher are our own. */
export const matchesPublisher = (publisherQuery, { publisherShort, publisher = 'Strimzo', source }) =>
  [publisherShort, publisher, source?.name].includes(publisherQuery);

/** If the publisher has no articles of this type, returns those of all publishers. */
function getNewsroomArticles({ body = {} }) {
  const list = ARTICLES_BY_TYPE[body.content_type] ?? articles;
  const matchingArticles = list.filter((article) => matchesPublisher(body.source, article));
  return paginate('result', matchingArticles.length ? matchingArticles : list, body);
}

const ENTRY_FIELDS = { reviews: 'review', listicles: 'listicle' };

export const editorialRoutes = {
  'POST content/v3.1/mobile/recommend/v1.3/news/source/content/home': getNewsroomArticles,
  'GET content/v3/mobile/news/seo/url': ({ query }) => ({ results: toList(findArticle(query.seoUrl)) }),
  'GET content/v2/web/review/seo/url': ({ query }) => ({ result: toList(findReview(query.seoUrl)) }),
  'GET content/v3/mobile/listicle/seo/url': ({ query }) => ({ result: toList(findListicle(query.seoUrl)) }),
  'GET content/v3/mobile/listicle/list': ({ query }) => paginate('result', listicles, query),
  'GET content/v3.1/web/article': ({ query }) => {
    // `article` is the key of the open article, which contains its ID.
    const list = (ARTICLES_BY_TYPE[query.content_type] ?? news).filter(
      (article) => !query.article?.includes(article.strimzo_id),
    );
    const field = ENTRY_FIELDS[query.content_type] ?? 'news';
    return paginateRanking(list.slice(0, 8).map((record) => ({ [field]: record })));
  },
  'GET content/v3/mobile/review/:id/list': ({ params, query }) => {
    const title = findTitle(params.id);
    return paginate('result', title ? getTitleReviews(title) : [], query, { defaultLimit: 20 });
  },
};
