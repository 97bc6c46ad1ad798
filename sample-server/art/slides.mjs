import { partners, serviceNamed } from '../catalogue/services.mjs';
import { chanceFor } from '../catalogue/random.mjs';
import { largestPlan, planWithCode } from '../catalogue/plans.mjs';
import { quizCover } from './covers.mjs';
import { label, titleBlock } from './lettering.mjs';
import { PALETTES } from './palettes.mjs';
import { MOODS, wideOf } from './posters.mjs';
import { SCENES, sky } from './scenes.mjs';
import { serviceLogo } from './signs.mjs';
import { inside, svg } from './svg.mjs';

// Slides have all their text in the picture: what it is, and where to watch it.

const W = 800;
const H = 450;
const INK = '#100721';
const GREEN = '#29F87E';

const slide = (markup) => svg(W, H, markup);

/** Darkens the left and the bottom, where the text is. */
const SHADE = `<linearGradient id="side"><stop offset=".2" stop-color="${INK}"/><stop offset=".4" stop-color="${INK}" stop-opacity=".62"/><stop offset=".56" stop-color="${INK}" stop-opacity="0"/></linearGradient><linearGradient id="foot" x2="0" y2="1"><stop offset=".6" stop-color="${INK}" stop-opacity="0"/><stop offset="1" stop-color="${INK}" stop-opacity=".85"/></linearGradient><rect width="${W}" height="${H}" fill="url(#side)"/><rect width="${W}" height="${H}" fill="url(#foot)"/>`;

function logo(service, x, y, width = 92) {
  const height = Math.round((width * 17) / 30);
  const clip = `c${x}-${y}`;
  return `<clipPath id="${clip}"><rect x="${x}" y="${y}" width="${width}" height="${height}" rx="9"/></clipPath><g clip-path="url(#${clip})">${inside(serviceLogo(service), x, y, width, height).replaceAll('"g"', `"g${clip}"`).replaceAll('#g)', `#g${clip})`)}</g>`;
}

const words = (text, { x = 44, y, size, fill = '#fff', face = 'plain', width = 420 }) =>
  `<g fill="${fill}">${label(text, { x, y, size, face, width, align: 'start' })}</g>`;

const pill = (text, y) =>
  `<rect x="44" y="${y}" width="252" height="50" rx="12" fill="${GREEN}"/><g fill="${INK}">${label(text, { x: 170, y: y + 16, size: 24, width: 224 })}</g>`;

function titleSlide(title) {
  const [genre] = title.genres;
  const face = chanceFor(`slide of ${title.name}`).pick(MOODS[genre.name].faces);
  const block = titleBlock(title.name, { face, width: 320, height: 170, align: 'start' });
  const service = title.where_to_watch.find(({ provider }) => provider.status)?.provider.name;
  const top = 300 - block.height;
  return slide(
    `${inside(wideOf(title, 0, 370), 0, 0, W, H)}${SHADE}
${words(`${genre.name}  ·  ${title.primary_language.name}`.toUpperCase(), { y: top - 42, size: 17, fill: GREEN })}
<g fill="#fff" transform="translate(44 ${top})">${block.markup}</g>${service ? logo(serviceNamed(service), 44, 326, 120) : ''}`,
  );
}

const priceOf = ({ free_plan, free_for, currency_symbol, plan_discount }) =>
  free_plan ? `Free ${free_for}` : `${currency_symbol}${plan_discount.price_after_discount} a year`;

/** The logos of all services in our plans. */
function allServices() {
  const wall = partners
    .map((service, i) => logo(service, (i % 3) * 168 + 360, Math.floor(i / 3) * 104 + 20 + (i % 3) * 14, 154))
    .join('');
  const block = titleBlock(largestPlan.description, {
    face: 'heading',
    width: 300,
    height: 190,
    align: 'start',
  });
  return slide(
    `<radialGradient id="glow" cx=".75" cy=".4" r=".8"><stop stop-color="#6A2BD9"/><stop offset="1" stop-color="${INK}"/></radialGradient><rect width="${W}" height="${H}" fill="url(#glow)"/><g transform="rotate(-10 580 225)">${wall}</g>${SHADE}<g fill="#fff" transform="translate(44 ${280 - block.height})">${block.markup}</g>${pill(priceOf(largestPlan), 318)}`,
  );
}

function planSlide(code) {
  const plan = planWithCode(code);
  const palette = PALETTES[code === 'strimzo_sports' ? 'night' : 'violet'];
  const place = { w: W, h: H, u: 420, ground: 300, palette, chance: chanceFor(`slide ${code}`), id: 's' };
  const scene = code === 'strimzo_sports' ? SCENES.stadium : SCENES.city;
  const signs = plan.providers.slice(0, 3).map(({ name }, i) => logo(serviceNamed(name), 44 + i * 104, 246));
  const block = titleBlock(plan.name, { face: 'heading', width: 330, height: 120 });
  return slide(
    `${sky(place)}${scene(place)}${SHADE}<g fill="#fff" transform="translate(44 ${170 - block.height})">${block.markup}</g>${words(plan.description, { y: 192, size: 20 })}${signs.join('')}${pill(priceOf(plan), 344)}`,
  );
}

const quizNight = () =>
  slide(
    `${inside(quizCover({ headline: 'Premium Quiz Night' }), 160, 0, W, H)}<rect width="160" height="${H}" fill="${INK}"/>${SHADE}<g fill="#fff" transform="translate(44 110)">${titleBlock('Quiz Night', { face: 'jolly', width: 320, height: 150, align: 'start' }).markup}</g>${words('Ten stills, ten seconds', { y: 290, size: 24 })}${pill('Play now', 344)}`,
  );

const OFFERS = { 'all-services': allServices, 'quiz-night': quizNight };

/** Draws the slide of an offer, a plan or a title. */
export function slidePicture(key, title) {
  if (Object.hasOwn(OFFERS, key)) return OFFERS[key]();
  if (planWithCode(key)) return planSlide(key);
  return title && titleSlide(title);
}
