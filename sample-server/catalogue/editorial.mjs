import { people } from './people.mjs';
import { createRandom, createId } from './random.mjs';
import { addDaysToToday } from './dates.mjs';
import { getLastSegment, slugify } from './slugs.mjs';
import {
  hasGenre,
  isOfType,
  isReleased,
  isSeries,
  toShortTitleRecord,
  titles,
  withTextlessPosters,
} from './titles.mjs';

/** The address of our website. Links to it open in the app. */
export const APP_SITE = 'https://www.strimzo.example/';

const OWN_PUBLISHER = { name: 'Strimzo', publisher: 'Strimzo', code: 'OTT' };
const PUBLISHERS = [
  { name: 'Masalareel', publisher: 'Masala Reel', code: 'MR' },
  { name: 'DailyQuill', publisher: 'Daily Quill', code: 'DQ' },
  { name: 'Kolvar Express', publisher: 'Kolvar Express', code: 'KX' },
  { name: 'Screen Almanac', publisher: 'Screen Almanac', code: 'SA' },
];

// The app doesn't show the publisher of our own articles, so only one article in six is ours.
const pickPublisher = (index, offset = 0) =>
  index % 6 === 5 ? OWN_PUBLISHER : PUBLISHERS[(index + offset) % PUBLISHERS.length];

const isFilm = isOfType('movie');
/** Which titles each placeholder in a headline can stand for. */
const FILTER_BY_PLACEHOLDER = {
  title: isReleased,
  film: (title) => isReleased(title) && isFilm(title),
  series: (title) => isReleased(title) && isSeries(title),
  cinema: (title) => title.is_running_in_theaters,
  soon: (title) => !isReleased(title),
};

// {person} is an actor from the title, or the person whose page shows the article.
const HEADLINES = {
  news: [
    '{series} gets another season, and a bigger rain machine',
    '{person} joins the cast of {soon}',
    'First look: {soon} trades the studio for a real night train',
    'Why everybody is talking about the last ten minutes of {title}',
    '{person} on learning to ride, fall and ride again',
    'Box office: {cinema} opens without an empty seat',
    'The song from {title} that was written in a traffic jam',
    'Worth the wait: {soon} and six more to keep an evening free for',
    '{soon} will be subtitled in nine languages from day one',
    'A lost scene from {title} has been found in a wedding album',
    '{person} turns director with a story from home',
    'How {title} built a flooded street in a dry month',
    'The goat from {film} has an agent now',
    'Three endings were shot for {series}, and nobody knows which one is coming',
    '{person} reads every letter, and answers the rude ones',
    'Tickets for {cinema} are being sold by the metre',
    '{soon} was finished on the night before its first trailer',
    'A tea stall from {series} has opened in three cities',
    '{person} learned the drums for eleven seconds of {title}',
    'What the posters of {soon} hide in the corner',
    'Half the village in {film} plays itself, the other half plays the neighbours',
    'The stunt in {title} that was cheaper to do than to draw',
    '{person} on the way to work: two buses, one ferry, no phone',
    '{series} comes home: the last season returns to the first street',
  ],
  quiz: [
    'Ten stills, ten seconds: can you name them all?',
    'Who plays whom in {title}?',
    'Guess the title from one line of its plot',
    'Only true fans of {person} score eight out of eight',
    'Which came first? A quiz for those who queue early',
  ],
  podcast: [
    'The Second Reel: inside the sound of {title}',
    'Late Show with {person}: "I never learned my lines, I learned the room"',
    'Three critics, one samosa: was {title} too long?',
    'The Second Reel: how trailers lie to you',
    'A night on the set of {title}',
  ],
  interview: [
    '{person}: "A good pause costs nothing and pays for everything"',
    '{person} on {title}, fear of heights and very small parts',
    'The editor of {title} explains the cut that nobody sees',
    '{person}: "My mother still corrects my accent"',
    'Two writers, one desk: how {title} was fought over',
    '{person} talks about the year of saying no',
    '{person}: "I still cannot watch the scene with the ladder"',
    'Making rain for {title}: a conversation on a wet roof',
    '{person} on bad reviews, good shoes and {title}',
    '{person}: "Villains sleep better. They have read the script"',
    'They found the house in {title} by getting off at the wrong stop',
    '{person} and the part that was written for a taller actor',
  ],
};
const LISTICLES = [
  {
    name: '11 rainy-day films that smell of wet earth',
    isIncluded: isFilm,
    description: 'Close the window, or leave it open. These films go well with water on the roof.',
  },
  {
    name: '7 series to finish before your tea gets cold',
    isIncluded: isSeries,
    description: 'Short seasons, quick episodes, and no cliffhanger that lasts until next year.',
  },
  {
    name: '9 heists that went wrong in the right way',
    isIncluded: hasGenre('Crime'),
    description: 'Every plan was perfect until somebody brought a cousin.',
  },
  {
    name: 'Best courtroom scenes of the year, ranked by shouting',
    isIncluded: hasGenre('Drama'),
    description: 'Order was called for. It did not come.',
  },
  {
    name: '8 short films for a long commute',
    isIncluded: isOfType('short_film'),
    description: 'Each of them ends before your stop. Some will make you miss it.',
  },
  {
    name: '10 villains with better manners than the hero',
    isIncluded: hasGenre('Thriller'),
    description: 'They hold the door, they remember birthdays, and then there is the other thing.',
  },
  {
    name: 'Grandmothers who stole the film',
    isIncluded: (title) => isFilm(title) && hasGenre('Family')(title),
    description: 'They had four scenes and one raised eyebrow. It was enough.',
  },
  {
    name: '7 title songs you will not skip',
    isIncluded: hasGenre('Musical'),
    description: 'Press "Skip Intro" if you must. You will hum it anyway.',
  },
];

/** Each article leaves out one of the paragraphs. */
const ARTICLE_TEXTS = {
  news: {
    heading: 'What we know so far',
    paragraphs: [
      'It began with a phone call at an hour when nobody calls about good things. By noon there was a title, by evening a crew, and by the weekend a street had been borrowed from a very patient town.',
      'People who were there remember the waiting: for clouds, for a goat, for the one light bulb that looked right. What ended up on screen lasts nine seconds and feels like an afternoon.',
      'The makers do not promise an answer to every question that the story asks. They do promise that the last shot was the first one they wrote down.',
      'Early viewers laughed in places where no joke had been planned. The team took notes, left everything as it was, and moved the chairs closer together.',
    ],
  },
  interview: {
    heading: 'In their own words',
    paragraphs: [
      'We meet on a balcony that is being painted, and nobody minds. The first answer takes a minute, and so does the tea.',
      'On success: "It comes while you are asleep and leaves before breakfast. I try to be polite to it."',
      'On the hardest day: "It was the quiet one. Everybody was kind, so I knew that we had got it wrong. We went back at night and did it again."',
      'What comes next? "A long walk. Then a very small part in something without any rain."',
    ],
  },
  podcast: {
    heading: 'In this episode',
    paragraphs: [
      'Forty minutes with the people who were in the room, recorded in one go because somebody else had booked it for the evening.',
      'The first half is about where the story came from, what it cost, and who said no three times before saying yes.',
      'Then listeners write in: with a wrong guess that turned out right, a complaint about a hat, and a recipe nobody had asked for.',
      'Best heard with headphones. The rain in the background is real, and so is the dog.',
    ],
  },
  review: {
    heading: 'What works, and what does not',
    paragraphs: [
      'The opening lays its cards on the table slowly and face up. It takes a while to notice that one of them is missing.',
      'It is the faces that stay with you. The camera trusts them, lets them finish, and looks away when anybody decent would.',
      'Not everything lands. One parcel is still on its way when the credits roll, and the uncle explains the ending twice.',
      'See it late, with the lights off and with somebody who does not ask who that was.',
    ],
  },
};

function createBody(kind, random, title) {
  const { heading, paragraphs } = ARTICLE_TEXTS[kind] ?? ARTICLE_TEXTS.news;
  const omittedParagraph = random.pick(paragraphs);
  const [first, ...laterParagraphs] = paragraphs
    .filter((content) => content !== omittedParagraph)
    .map((content) => ({ type: 'paragraph', content }));
  return [
    first,
    { type: 'heading', content: heading },
    {
      type: 'image',
      content: `/images/stills/10-${title.seo_url.split('/')[0]}.webp`,
      caption: `A still from ${title.name}`,
    },
    ...laterParagraphs,
    { type: 'video', content: title.videos_trailers[0].video_url, caption: title.videos_trailers[0].title },
    {
      type: 'paragraph',
      content: `<p>Where to watch it, and who is in it: <a href="${APP_SITE}${title.permalink}">${title.name}</a></p>`,
    },
  ];
}

/** Users play quizzes on the web. This text appears if they open one from the search results. */
const createQuizBody = (permalink) =>
  [
    'Three answers to each question, one of them right, and ten seconds to choose. Nobody sees your score but you.',
    `<p><a href="${APP_SITE}${permalink}">Play the quiz</a></p>`,
  ].map((content) => ({ type: 'paragraph', content }));

/** Returns the date this many days ago, or the title's release date if that's later. */
const getPublicationDate = (daysAgo, title) =>
  [addDaysToToday(-Math.floor(daysAgo)), isReleased(title) ? title.release_date : ''].sort().at(-1);

const POPULAR_TITLES = titles.slice(0, 110);

const findTitlePlaceholder = (template) =>
  Object.keys(FILTER_BY_PLACEHOLDER).find((placeholder) => template.includes(`{${placeholder}}`)) ?? 'title';

/** Creates an article about the given title and person, or about random ones that fit the headline. */
function createArticle(kind, headlineTemplate, index, subject = {}) {
  const random = createRandom(`${kind} ${headlineTemplate}`);
  const placeholder = findTitlePlaceholder(headlineTemplate);
  const matchingTitles = POPULAR_TITLES.filter(FILTER_BY_PLACEHOLDER[placeholder]);
  const title = subject.title ?? matchingTitles[(index * 7 + random.integer(0, 6)) % matchingTitles.length];
  const person = subject.person ?? random.pick(title.casts).cast;
  const headline = headlineTemplate.replace(`{${placeholder}}`, title.name).replace('{person}', person.name);
  const slug = slugify(headline);
  const strimzo_id = createId('article-strimzo', headline);
  // The offset makes news, podcasts and interviews start with different publishers.
  const source = pickPublisher(index, kind.length);
  const imageUrl = subject.title
    ? `/images/stills/${index + 2}-${slugify(title.name)}.webp`
    : `/images/covers/${slug}.webp`;
  const publishedAt = `${getPublicationDate(index * 0.6, title)}T0${random.integer(1, 9)}:30:00.000Z`;
  const content_type = kind === 'interview' ? 'interviews' : 'news';
  const permalink = `${kind === 'quiz' ? 'quiz' : content_type}/${slug}/${strimzo_id}`;
  const content = kind === 'quiz' ? createQuizBody(permalink) : createBody(kind, random, title);
  const opensInWebView = kind === 'quiz' || index % 3 === 1;
  return {
    _id: createId('article', headline),
    strimzo_id,
    kind,
    content_type,
    news_type: content_type,
    title: headline,
    headline,
    meta_title: headline,
    cover_image: { url: imageUrl },
    published_date: publishedAt,
    published_on: publishedAt,
    seo_url: `${slug}/${strimzo_id}`,
    source: { name: source.name, logo_url: `/images/publishers/${source.code}.png` },
    publisher: source.publisher,
    publisherShort: source.code,
    permalink,
    // Some articles open on the web, others in the app.
    canonical_url: opensInWebView ? `/site/${permalink}` : '',
    is_open_in_webview: opensInWebView,
    short_description: content[0].content.split('. ')[0],
    content,
    movies: [toShortTitleRecord(title)],
    author: { name: random.pick(people).name },
  };
}

const createArticles = (kind) =>
  HEADLINES[kind].map((headline, index) => createArticle(kind, headline, index));

export const news = createArticles('news');
export const quizzes = createArticles('quiz');
export const podcasts = createArticles('podcast');
export const interviews = createArticles('interview');

export const listicles = LISTICLES.map(({ name, isIncluded, description }, index) => {
  const slug = slugify(name);
  const length = parseInt(name) || 9;
  const matchingTitles = titles.filter((title) => isReleased(title) && isIncluded(title));
  const strimzo_id = createId('listicle-strimzo', name);
  return {
    _id: createId('listicle', name),
    strimzo_id,
    content_type: 'listicles',
    name,
    images: [{ url: `/images/covers/${slug}.webp`, caption: name }],
    published_on: `${addDaysToToday(-index * 2)}T04:30:00.000Z`,
    seo_url: `${slug}/${strimzo_id}`,
    permalink: `listicles/${slug}/${strimzo_id}`,
    category: 'movies_shows',
    description,
    list: createRandom(name)
      .sample(matchingTitles.slice(0, 2 * length), length)
      .map((title, titleIndex) => ({
        order: titleIndex + 1,
        movie: { ...toShortTitleRecord(title), casts: title.casts.slice(0, 4), crews: title.crews },
      })),
  };
});

/** Headlines of reviews, with ratings out of five. {person} is the lead actor. */
const REVIEW_HEADLINES = [
  ['{title} review: a slow fuse with a very bright end', 4],
  ['{title} review: come for the chase, stay for the tea', 3.5],
  ['{title} review: half a masterpiece, half a lunch break', 3],
  ['{title} review: {person} has never been this still', 4.5],
  ['{title} review: an evening well lost', 3.5],
  ['{title} review: loud, late and hard to leave', 2.5],
];

function createReview(title, index) {
  const random = createRandom(`review ${title.name}`);
  const [headlineTemplate, rating] = REVIEW_HEADLINES[index % REVIEW_HEADLINES.length];
  const leadActor = title.casts[0]?.cast.name ?? 'The cast';
  const headline = headlineTemplate.replace('{title}', title.name).replace('{person}', leadActor);
  const slug = slugify(headline);
  const strimzo_id = createId('review-strimzo', headline);
  const permalink = `reviews/${slug}/${strimzo_id}`;
  const content = createBody('review', random, title);
  const source = pickPublisher(index);
  return {
    _id: createId('review', headline),
    strimzo_id,
    content_type: 'critics',
    headline,
    title: headline,
    cover_image: { url: title.backdrops[0].url },
    // The rating covers the bottom of the poster, where the text would be.
    [title.episodes ? 'shows' : 'movies']: [withTextlessPosters(toShortTitleRecord(title))],
    source: {
      name: source.name,
      url: `/site/${permalink}`,
      logo_url: `/images/publishers/${source.code}.png`,
    },
    publisher: source.publisher,
    publisherShort: source.code,
    // Some publishers send the rating as a string.
    rating: index % 4 === 1 ? String(rating) : rating,
    seo_url: `${slug}/${strimzo_id}`,
    permalink,
    canonical_url: index % 3 === 2 ? `/site/${permalink}` : '',
    is_open_in_webview: index % 3 === 2,
    languages: [{ name: title.primary_language.name }],
    published_on: `${getPublicationDate(index, title)}T06:00:00.000Z`,
    short_description: content[0].content,
    content,
  };
}

export const reviews = titles.filter(isReleased).slice(0, 60).map(createReview);

const reviewsByTitle = new Map();

/**
 * Returns five reviews of a title, or none if it isn't released yet. They are only created on request, because there
 * are a thousand titles.
 */
export function getTitleReviews(title) {
  if (!isReleased(title)) return [];
  const titleReviews =
    reviewsByTitle.get(title) ??
    [0, 1, 2, 3, 4].map((offset) => createReview(title, titles.indexOf(title) + offset));
  reviewsByTitle.set(title, titleReviews);
  return titleReviews;
}

export const articles = [...news, ...quizzes, ...podcasts, ...interviews];
/** Articles on title and person pages, by headline. */
const relatedArticles = new Map();
const findByKey = (list, key) =>
  list.find((entry) => [entry.strimzo_id, entry._id].includes(getLastSegment(key)));
export const findArticle = (key) => findByKey([...articles, ...relatedArticles.values()], key);
export const findListicle = (key) => findByKey(listicles, key);
export const findReview = (key) => findByKey([...reviews, ...[...reviewsByTitle.values()].flat()], key);

/** Returns up to four articles for a title's page, or for the page of a person from its cast or crew. */
export function getNewsAbout(title, person) {
  const matchingTemplates = HEADLINES.news.filter((template) => {
    const mentionsSubject = template.includes(person ? '{person}' : `{${findTitlePlaceholder(template)}}`);
    return mentionsSubject && FILTER_BY_PLACEHOLDER[findTitlePlaceholder(template)](title);
  });
  return createRandom(`news about ${(person ?? title).name}`)
    .sample(matchingTemplates, 4)
    .map((template, index) => createArticle('news', template, index, { title, person }))
    .map((article) => {
      relatedArticles.set(article.headline, article);
      return toNewsEntry(article);
    });
}

/** Converts an article for title and person pages, where `news` contains its cover and links. */
const toNewsEntry = (article) => ({
  _id: article._id,
  content_type: 'news',
  strimzo_id: article.strimzo_id,
  headline: article.headline,
  title: article.title,
  published_on: article.published_on,
  source: article.source,
  publisher: article.publisher,
  news: {
    strimzo_id: article.strimzo_id,
    cover_image: article.cover_image,
    seo_url: article.seo_url,
    permalink: article.permalink,
    canonical_url: article.canonical_url,
    is_open_in_webview: article.is_open_in_webview,
  },
});
