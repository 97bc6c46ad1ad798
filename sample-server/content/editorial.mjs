import {
  articles,
  articleWithKey,
  interviews,
  listicles,
  listicleWithKey,
  news,
  podcasts,
  quizzes,
  reviews,
  reviewsAbout,
  reviewWithKey,
} from '../catalogue/editorial.mjs';
import { titleWithKey } from '../catalogue/titles.mjs';
import { page, rankedPage } from './paging.mjs';

const dayOf = ({ published_on }) => published_on.slice(0, 10);
/** The newsroom lists quizzes and podcasts as news. */
const newsOfAllKinds = [...news, ...quizzes, ...podcasts].sort((a, b) => dayOf(b).localeCompare(dayOf(a)));

const KINDS = {
  news: newsOfAllKinds,
  interview: interviews,
  interviews,
  review: reviews,
  reviews,
  listicle: listicles,
  listicles,
};
const found = (record) => (record ? [record] : []);

/** Requests name a publisher by code, name or display name. Stories without a publisher are our own. */
export const isPublishedBy = (wanted, { publisherShort, publisher = 'Strimzo', source }) =>
  [publisherShort, publisher, source?.name].includes(wanted);

/** If `source` isn't a publisher, like the words of the newsroom's own tabs, returns stories from all publishers. */
function newsRoom({ body = {} }) {
  const list = KINDS[body.content_type] ?? articles;
  const byPublisher = list.filter((article) => isPublishedBy(body.source, article));
  return page('result', byPublisher.length ? byPublisher : list, body);
}

const ROW_FIELDS = { reviews: 'review', listicles: 'listicle' };

export const editorialRoutes = {
  'POST content/v3.1/mobile/recommend/v1.3/news/source/content/home': newsRoom,
  'GET content/v3/mobile/news/seo/url': ({ query }) => ({ results: found(articleWithKey(query.seoUrl)) }),
  'GET content/v2/web/review/seo/url': ({ query }) => ({ result: found(reviewWithKey(query.seoUrl)) }),
  'GET content/v3/mobile/listicle/seo/url': ({ query }) => ({ result: found(listicleWithKey(query.seoUrl)) }),
  'GET content/v3/mobile/listicle/list': ({ query }) => page('result', listicles, query),
  'GET content/v3.1/web/article': ({ query }) => {
    const list = (KINDS[query.content_type] ?? news).filter(
      (other) => !query.article?.includes(other.strimzo_id),
    );
    const field = ROW_FIELDS[query.content_type] ?? 'news';
    return rankedPage(list.slice(0, 8).map((record) => ({ [field]: record })));
  },
  'GET content/v3/mobile/review/:id/list': ({ params, query }) => {
    const title = titleWithKey(params.id);
    return page('result', title ? reviewsAbout(title) : [], query, 20);
  },
};
