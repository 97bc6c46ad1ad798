import { APP_SITE, articleWithKey, listicleWithKey, reviewWithKey } from '../catalogue/editorial.mjs';
import { logoOf, services } from '../catalogue/services.mjs';
import { sportNamed, sportWithId } from '../catalogue/sports.mjs';
import { seriesWith, titleWithKey } from '../catalogue/titles.mjs';
import { plain, webPage } from './webPage.mjs';

const cover = (address) => `<img class="cover" src="${address}" alt="">`;
const byline = ({ source, published_on }) => {
  const day = new Date(published_on).toLocaleDateString('en-IN', { dateStyle: 'medium' });
  return `<small>${[source?.name ?? 'Strimzo', day].join(' · ')}</small>`;
};

/** Paragraphs contain links to the app's website, which must lead to this one instead. */
const BLOCKS = {
  paragraph: ({ content }) => `<p>${content.replaceAll(APP_SITE, '/site/')}</p>`,
  heading: ({ content }) => `<h2>${plain(content)}</h2>`,
  image: ({ content, caption }) =>
    `<figure><img src="${content}" alt=""><small>${plain(caption)}</small></figure>`,
};

export function articlePage(key) {
  const article = articleWithKey(key) ?? reviewWithKey(key);
  if (!article) return undefined;
  const text = article.content.map((block) => BLOCKS[block.type]?.(block) ?? '').join('');
  const score = article.rating ? `<h2>★ ${article.rating} / 5</h2>` : '';
  return webPage(
    article.headline,
    `${cover(article.cover_image.url)}<h1>${plain(article.headline)}</h1>${byline(article)}${score}${text}`,
  );
}

export function listPage(key) {
  const list = listicleWithKey(key);
  if (!list) return undefined;
  const entries = list.list.map(
    ({ order, movie }) =>
      `<section class="entry"><img src="${movie.posters[0]}" alt=""><div><h2>${order}. ${plain(movie.name)}</h2>
<small>${plain([movie.release_year, movie.primary_language.name, ...servicesOf(movie)].join(' · '))}</small>
<p>${plain(movie.short_synopsis)} <a href="/site/${movie.permalink}">Read more</a></p></div></section>`,
  );
  return webPage(
    list.name,
    `${cover(list.images[0].url)}<h1>${plain(list.name)}</h1>${byline(list)}<p>${plain(list.description)}</p>${entries.join('')}`,
  );
}

const servicesOf = (title) =>
  title.where_to_watch.filter(({ provider }) => provider.status).map(({ provider }) => provider.name);

/** The page behind a shared link. */
export function titlePage(key) {
  const title = titleWithKey(key) ?? sportWithId(key.split('/').at(-1));
  if (!title) return undefined;
  const services = servicesOf(title);
  const link = encodeURIComponent(APP_SITE + title.permalink);
  return webPage(
    title.name,
    `${cover(title.backdrops[0].url)}<h1>${plain(title.name)}</h1>
<small>${plain([title.release_year ?? title.format, title.primary_language.name, ...title.genres.map(({ name }) => name)].join(' · '))}</small>
${title.full_synopsis}${services.length ? `<p>On ${plain(services.join(', '))}</p>` : ''}
<a class="button" target="_blank" href="/?link=${link}">Open in the app</a>`,
  );
}

/** A page on a service's own site, such as "zee5/5f456c2aff9c" or "lumora/raat-pali". */
export function partnerPage(address) {
  const [key, id] = address.split('/');
  const service = services.find((one) => one.key === key);
  if (!service) return undefined;
  const shown = titleWithKey(id) ?? seriesWith(id) ?? sportWithId(id) ?? sportNamed(id);
  const picture = shown && `poster="${shown.backdrops[0].url}"`;
  return webPage(
    service.name,
    `<h1>${plain(shown?.name ?? service.name)}</h1><p>This plays on ${plain(service.name)}’s own site.</p>
<video controls ${picture ?? ''} src="/media/trailer.mp4"></video>`,
  );
}

/** The app store page of our app or, as in "android/sunnxt", of a service's app. */
export function storePage(address) {
  const [, key] = address.split('/');
  const service = services.find((one) => one.key.replaceAll('-', '') === key?.replaceAll('-', ''));
  const name = service?.name ?? 'Strimzo';
  const logo = service ? `<img class="logo" src="${logoOf(service)}" alt="">` : '';
  return webPage(name, `${logo}<h1>${plain(name)}</h1><p>On a phone, the app store would open here.</p>`);
}
