import { APP_SITE, findArticle, findListicle, findReview } from '../catalogue/editorial.mjs';
import { getLogoPath, services } from '../catalogue/services.mjs';
import { findSportsRecordBySlug, findSportsRecord } from '../catalogue/sports.mjs';
import { findSeriesOfEpisode, findTitle } from '../catalogue/titles.mjs';
import { escapeHtml, renderPage } from './webPage.mjs';

const createCover = (path) => `<img class="cover" src="${path}" alt="">`;
const createByline = ({ source, published_on }) => {
  const day = new Date(published_on).toLocaleDateString('en-IN', { dateStyle: 'medium' });
  return `<small>${[source?.name ?? 'Strimzo', day].join(' · ')}</small>`;
};

/** Functions that render the blocks of an article. Links to our website open the sample website instead. */
const BLOCK_RENDERERS = {
  paragraph: ({ content }) => `<p>${content.replaceAll(APP_SITE, '/site/')}</p>`,
  heading: ({ content }) => `<h2>${escapeHtml(content)}</h2>`,
  image: ({ content, caption }) =>
    `<figure><img src="${content}" alt=""><small>${escapeHtml(caption)}</small></figure>`,
};

export function renderArticlePage(key) {
  const article = findArticle(key) ?? findReview(key);
  if (!article) return undefined;
  const textMarkup = article.content.map((block) => BLOCK_RENDERERS[block.type]?.(block) ?? '').join('');
  const ratingMarkup = article.rating ? `<h2>★ ${article.rating} / 5</h2>` : '';
  return renderPage(
    article.headline,
    `${createCover(article.cover_image.url)}<h1>${escapeHtml(article.headline)}</h1>${createByline(article)}${ratingMarkup}${textMarkup}`,
  );
}

export function renderListiclePage(key) {
  const listicle = findListicle(key);
  if (!listicle) return undefined;
  const entryMarkup = listicle.list.map(
    ({ order, movie }) =>
      `<section class="entry"><img src="${movie.posters[0]}" alt=""><div><h2>${order}. ${escapeHtml(movie.name)}</h2>
<small>${escapeHtml([movie.release_year, movie.primary_language.name, ...getServiceNames(movie)].join(' · '))}</small>
<p>${escapeHtml(movie.short_synopsis)} <a href="/site/${movie.permalink}">Read more</a></p></div></section>`,
  );
  return renderPage(
    listicle.name,
    `${createCover(listicle.images[0].url)}<h1>${escapeHtml(listicle.name)}</h1>${createByline(listicle)}<p>${escapeHtml(listicle.description)}</p>${entryMarkup.join('')}`,
  );
}

const getServiceNames = (title) =>
  title.where_to_watch.filter(({ provider }) => provider.status).map(({ provider }) => provider.name);

/** Shared links to a title, match or tournament open this page. */
export function renderTitlePage(key) {
  const title = findTitle(key) ?? findSportsRecord(key.split('/').at(-1));
  if (!title) return undefined;
  const serviceNames = getServiceNames(title);
  const deepLink = encodeURIComponent(APP_SITE + title.permalink);
  return renderPage(
    title.name,
    `${createCover(title.backdrops[0].url)}<h1>${escapeHtml(title.name)}</h1>
<small>${escapeHtml([title.release_year ?? title.format, title.primary_language.name, ...title.genres.map(({ name }) => name)].join(' · '))}</small>
${title.full_synopsis}${serviceNames.length ? `<p>On ${escapeHtml(serviceNames.join(', '))}</p>` : ''}
<a class="button" target="_blank" href="/?link=${deepLink}">Open in the app</a>`,
  );
}

/** A page on a service's own website, such as "zee5/5f456c2aff9c" or "lumora/raat-pali". */
export function renderPartnerPage(path) {
  const [key, id] = path.split('/');
  const service = services.find((candidate) => candidate.key === key);
  if (!service) return undefined;
  const content =
    findTitle(id) ?? findSeriesOfEpisode(id) ?? findSportsRecord(id) ?? findSportsRecordBySlug(id);
  const posterAttribute = content && `poster="${content.backdrops[0].url}"`;
  return renderPage(
    service.name,
    `<h1>${escapeHtml(content?.name ?? service.name)}</h1><p>This plays on ${escapeHtml(service.name)}’s own website.</p>
<video controls ${posterAttribute ?? ''} src="/media/trailer.mp4"></video>`,
  );
}

/** The app store page of our app or, as in "android/sunnxt", of a service's app. */
export function renderStorePage(path) {
  const [, key] = path.split('/');
  const service = services.find(
    (candidate) => candidate.key.replaceAll('-', '') === key?.replaceAll('-', ''),
  );
  const name = service?.name ?? 'Strimzo';
  const logoMarkup = service ? `<img class="logo" src="${getLogoPath(service)}" alt="">` : '';
  return renderPage(
    name,
    `${logoMarkup}<h1>${escapeHtml(name)}</h1><p>On a phone, the app store would open here.</p>`,
  );
}
