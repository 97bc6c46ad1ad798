import { createHash } from 'node:crypto';
import { mkdir, readFile, rename, rm, writeFile } from 'node:fs/promises';
import path from 'node:path';
import sharp from 'sharp';
import { articles, listicles } from '../catalogue/editorial.mjs';
import { people } from '../catalogue/people.mjs';
import { planWithCode } from '../catalogue/plans.mjs';
import { chanceFor, slug } from '../catalogue/random.mjs';
import { services } from '../catalogue/services.mjs';
import { sportItems } from '../catalogue/sports.mjs';
import { titles, titleWithKey } from '../catalogue/titles.mjs';
import { genres } from '../catalogue/vocabulary.mjs';
import { reply } from '../http/router.mjs';
import {
  bannerPicture,
  genreTile,
  headshot,
  interviewCover,
  listicleCover,
  planCover,
  podcastCover,
  portraitPhoto,
  quizCover,
} from './covers.mjs';
import { posterOf, wideOf } from './posters.mjs';
import { slidePicture } from './slides.mjs';
import { isPublisher, publisherLogo, serviceLogo } from './signs.mjs';

const playable = (key) => titleWithKey(key) ?? sportItems.find((item) => slug(item.name) === key);
const videoId = (address) => address?.split('watch?v=')[1];
const named = (list, key) => list.find((entry) => slug(entry.name ?? entry.title) === key);
/** "3-raat-pali" is the third picture of Raat Pali. */
const numbered = (key) => /^(\d+)-(.*)$/.exec(key)?.slice(1) ?? [];

function coverOf(key) {
  const list = named(listicles, key);
  if (list)
    return listicleCover(
      list,
      list.list.map(({ movie }) => titleWithKey(movie._id)),
    );
  const article = named(articles, key);
  if (!article) return undefined;
  const title = titleWithKey(article.movies[0]._id);
  const person =
    people.find(({ name }) => article.title.includes(name)) ??
    people.find(({ id }) => id === title.crews[0].crew._id);
  const draw = { interview: interviewCover, quiz: quizCover, podcast: podcastCover }[article.kind];
  return draw ? draw(article, person) : wideOf(title, chanceFor(key).whole(1, 9));
}

/** Draws a picture by its kind and key. Returns nothing for keys that aren't in the catalogue. */
const DRAWINGS = {
  posters: (key) => playable(key) && posterOf(playable(key)),
  wordless: (key) =>
    playable(key) &&
    posterOf(playable(key)).replace(
      '</svg>',
      '<style>.words{display:none}.sign{transform:translateY(70px)}</style></svg>',
    ),
  backdrops: (key) => playable(key) && wideOf(playable(key)),
  stills(key) {
    const [number, title] = numbered(key);
    return playable(title) && wideOf(playable(title), Number(number));
  },
  slides: (key) => slidePicture(key, titleWithKey(key)),
  covers: coverOf,
  people: (key) => {
    const person = people.find((one) => one.key === key);
    return person && headshot(person);
  },
  photos(key) {
    const [number, name] = numbered(key);
    const person = people.find((one) => one.key === name);
    return person && portraitPhoto(person, Number(number));
  },
  logos: (key) => {
    const service = services.find((one) => one.key === key);
    return service && serviceLogo(service);
  },
  // The app has these addresses built in: "zee5icon-749".
  images(key) {
    const start = key.split('icon')[0];
    const service = start && services.find((one) => one.key.replaceAll('-', '').startsWith(start));
    return service && serviceLogo(service);
  },
  genres: (key) => named(genres, key) && genreTile(named(genres, key)),
  publishers: (key) => isPublisher(key) && publisherLogo(key),
  plans: (key) => planWithCode(key) && planCover(planWithCode(key)),
  banners: (key) => ['1', '2', '3'].includes(key) && bannerPicture(Number(key), titles),
};

// Drawing takes a few milliseconds, and scrolling requests forty pictures at a time, so they are cached in memory and
// on disk. File names are hashes of the drawings, so the next start can use them.
const CACHE = path.resolve(import.meta.dirname, '../../.cache/pictures');
const finished = new Map();

async function render(drawing, format) {
  const file = path.join(CACHE, `${createHash('sha1').update(drawing).digest('hex')}.${format}`);
  try {
    return await readFile(file);
  } catch {
    const image = sharp(Buffer.from(drawing));
    const content = await (
      format === 'png' ? image.png() : image.webp({ quality: 84, effort: 2 })
    ).toBuffer();
    const draft = `${file}.${process.pid}`;
    await mkdir(CACHE, { recursive: true });
    await writeFile(draft, content);
    // Windows refuses while another server reads the same picture. Then it's cached already.
    await rename(draft, file).catch(() => rm(draft, { force: true }));
    return content;
  }
}

async function picture({ params: { kind, file } }) {
  const key = file.split('.')[0];
  const format = file.endsWith('.png') ? 'png' : 'webp';
  const name = `${kind}/${key}.${format}`;
  if (!finished.has(name)) {
    const drawing = Object.hasOwn(DRAWINGS, kind) && DRAWINGS[kind](key);
    if (!drawing) return reply(404, { message: 'No such picture' });
    const rendering = render(drawing, format);
    finished.set(name, rendering);
    rendering.catch(() => finished.delete(name));
  }
  return reply(200, await finished.get(name), {
    'Content-Type': `image/${format}`,
    'Cache-Control': 'public, max-age=3600',
  });
}

/** YouTube thumbnails of trailers and free films, keyed by video ID. */
const stillOfVideo = new Map(
  titles.flatMap(({ videos_trailers, where_to_watch, s3_backdrop }) => [
    ...videos_trailers.map((trailer) => [videoId(trailer.video_url), trailer.thumbnail_url]),
    ...where_to_watch.map((offer) => [videoId(offer.movie_url), s3_backdrop[0]]),
  ]),
);

function youTubeStill({ params: { id } }) {
  const address = stillOfVideo.get(id) ?? chanceFor(id).pick(titles).s3_backdrop[0];
  const [kind, file] = address.split('/').slice(-2);
  return picture({ params: { kind, file } });
}

export const pictureRoutes = {
  'GET youtube/vi/:id/hqdefault.jpg': youTubeStill,
  'GET images/:kind/:file': picture,
};
