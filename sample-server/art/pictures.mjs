import { createHash } from 'node:crypto';
import { mkdir, readFile, rename, rm, writeFile } from 'node:fs/promises';
import path from 'node:path';
import sharp from 'sharp';
import { articles, listicles } from '../catalogue/editorial.mjs';
import { people } from '../catalogue/people.mjs';
import { findPlan } from '../catalogue/plans.mjs';
import { createRandom } from '../catalogue/random.mjs';
import { slugify } from '../catalogue/slugs.mjs';
import { services } from '../catalogue/services.mjs';
import { sportsRecords } from '../catalogue/sports.mjs';
import { titles, findTitle } from '../catalogue/titles.mjs';
import { genres } from '../catalogue/languagesAndGenres.mjs';
import { reply } from '../http/router.mjs';
import {
  BANNER_DRAWERS,
  drawGenreCover,
  drawInterviewCover,
  drawListicleCover,
  drawPlanCover,
  drawPodcastCover,
  drawQuizCover,
} from './covers.mjs';
import { drawHeadshot, drawPhoto } from './people.mjs';
import { drawPoster, drawWidePicture } from './posters.mjs';
import { drawSlide } from './slides.mjs';
import { isPublisher, drawPublisherLogo, drawServiceLogo } from './logos.mjs';

const findTitleOrSportsRecord = (key) =>
  findTitle(key) ?? sportsRecords.find((record) => slugify(record.name) === key);
const getVideoId = (url) => url?.split('watch?v=')[1];
const findBySlug = (list, key) => list.find((entry) => slugify(entry.name ?? entry.title) === key);
/** Splits the key of a numbered picture, such as "3-raat-pali", into the number and the key of the title or person. */
const splitNumberedKey = (key) => /^(\d+)-(.*)$/.exec(key)?.slice(1) ?? [];

function drawEditorialCover(key) {
  const listicle = findBySlug(listicles, key);
  if (listicle)
    return drawListicleCover(
      listicle,
      listicle.list.map(({ movie }) => findTitle(movie._id)),
    );
  const article = findBySlug(articles, key);
  if (!article) return undefined;
  const title = findTitle(article.movies[0]._id);
  const person =
    people.find(({ name }) => article.title.includes(name)) ??
    people.find(({ id }) => id === title.crews[0].crew._id);
  const drawCover = { interview: drawInterviewCover, quiz: drawQuizCover, podcast: drawPodcastCover }[
    article.kind
  ];
  return drawCover
    ? drawCover(article, person)
    : drawWidePicture(title, { shot: createRandom(key).integer(1, 9) });
}

/** Draws a poster without its text. Its emblem, if any, moves down into the free space. */
const drawTextlessPoster = (record) =>
  drawPoster(record).replace(
    '</svg>',
    '<style>.words{display:none}.emblem{transform:translateY(70px)}</style></svg>',
  );

const drawIfFound = (record, draw) => record && draw(record);

/** Functions that draw the picture for a key, by kind of picture. For unknown keys, the result is falsy. */
const PICTURE_RENDERERS = {
  posters: (key) => drawIfFound(findTitleOrSportsRecord(key), drawPoster),
  textless: (key) => drawIfFound(findTitleOrSportsRecord(key), drawTextlessPoster),
  backdrops: (key) => drawIfFound(findTitleOrSportsRecord(key), drawWidePicture),
  stills(key) {
    const [number, titleKey] = splitNumberedKey(key);
    return drawIfFound(findTitleOrSportsRecord(titleKey), (record) =>
      drawWidePicture(record, { shot: Number(number) }),
    );
  },
  slides: (key) => drawSlide(key, findTitle(key)),
  covers: drawEditorialCover,
  people: (key) => drawIfFound(findBySlug(people, key), drawHeadshot),
  photos(key) {
    const [number, personKey] = splitNumberedKey(key);
    return drawIfFound(findBySlug(people, personKey), (person) => drawPhoto(person, Number(number)));
  },
  logos: (key) => drawIfFound(findBySlug(services, key), drawServiceLogo),
  // Service icons, whose file names are hard-coded in the app: "zee5icon-749.jpg".
  images(key) {
    const serviceKey = key.split('icon')[0];
    const service =
      serviceKey && services.find((entry) => entry.key.replaceAll('-', '').startsWith(serviceKey));
    return drawIfFound(service, drawServiceLogo);
  },
  genres: (key) => drawIfFound(findBySlug(genres, key), drawGenreCover),
  publishers: (key) => isPublisher(key) && drawPublisherLogo(key),
  plans: (key) => drawIfFound(findPlan(key), drawPlanCover),
  banners: (key) => Object.hasOwn(BANNER_DRAWERS, key) && BANNER_DRAWERS[key](titles),
};

// Rendering is too slow for scrolling, which requests many pictures in a short time. So rendered pictures are cached in
// memory and on disk. Their file names are hashes of the drawings, so changed drawings are rendered again.
const CACHE_FOLDER = path.resolve(import.meta.dirname, '../../.cache/pictures');
const renderedPictures = new Map();

async function render(drawing, format) {
  const file = path.join(CACHE_FOLDER, `${createHash('sha1').update(drawing).digest('hex')}.${format}`);
  try {
    return await readFile(file);
  } catch {
    const image = sharp(Buffer.from(drawing));
    const content = await (
      format === 'png' ? image.png() : image.webp({ quality: 84, effort: 2 })
    ).toBuffer();
    const temporaryFile = `${file}.${process.pid}`;
    await mkdir(CACHE_FOLDER, { recursive: true });
    await writeFile(temporaryFile, content);
    // On Windows, this fails while another server is reading the same picture. In that case, it's already cached.
    await rename(temporaryFile, file).catch(() => rm(temporaryFile, { force: true }));
    return content;
  }
}

async function replyWithPicture({ params: { kind, file } }) {
  const key = file.split('.')[0];
  const format = file.endsWith('.png') ? 'png' : 'webp';
  const name = `${kind}/${key}.${format}`;
  if (!renderedPictures.has(name)) {
    const drawing = Object.hasOwn(PICTURE_RENDERERS, kind) && PICTURE_RENDERERS[kind](key);
    if (!drawing) return reply(404, { message: 'No such picture' });
    const rendering = render(drawing, format);
    renderedPictures.set(name, rendering);
    rendering.catch(() => renderedPictures.delete(name));
  }
  return reply(200, await renderedPictures.get(name), {
    'Content-Type': `image/${format}`,
    'Cache-Control': 'public, max-age=3600',
  });
}

/** YouTube thumbnails of trailers and free films, keyed by video ID. */
const thumbnailsByVideoId = new Map(
  titles.flatMap(({ videos_trailers, where_to_watch, s3_backdrop }) => [
    ...videos_trailers.map((trailer) => [getVideoId(trailer.video_url), trailer.thumbnail_url]),
    ...where_to_watch.map((watchOption) => [getVideoId(watchOption.movie_url), s3_backdrop[0]]),
  ]),
);

function replyWithYouTubeThumbnail({ params: { id } }) {
  const imagePath = thumbnailsByVideoId.get(id) ?? createRandom(id).pick(titles).s3_backdrop[0];
  const [kind, file] = imagePath.split('/').slice(-2);
  return replyWithPicture({ params: { kind, file } });
}

export const pictureRoutes = {
  'GET youtube/vi/:id/hqdefault.jpg': replyWithYouTubeThumbnail,
  'GET images/:kind/:file': replyWithPicture,
};
