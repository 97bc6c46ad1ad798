import { partners, findService } from '../catalogue/services.mjs';
import { createRandom } from '../catalogue/random.mjs';
import { largestPlan, findPlan } from '../catalogue/plans.mjs';
import { drawQuizCover } from './covers.mjs';
import { drawLabel, layOutTitle } from './lettering.mjs';
import { PALETTES } from './palettes.mjs';
import { MOODS, drawWidePicture } from './posters.mjs';
import { SCENES, drawSky } from './scenes.mjs';
import { drawServiceLogo } from './logos.mjs';
import { embedPicture, createSvg } from './svg.mjs';

// Pictures for the slides on Premium, including their text.

const SLIDE_WIDTH = 800;
const SLIDE_HEIGHT = 450;
const INK = '#100721';
const GREEN = '#29F87E';

const wrapInSvg = (markup) => createSvg(SLIDE_WIDTH, SLIDE_HEIGHT, markup);

/** Darkens the left and the bottom, where the text is. */
const SHADE = `<linearGradient id="side"><stop offset=".2" stop-color="${INK}"/><stop offset=".4" stop-color="${INK}" stop-opacity=".62"/><stop offset=".56" stop-color="${INK}" stop-opacity="0"/></linearGradient><linearGradient id="foot" x2="0" y2="1"><stop offset=".6" stop-color="${INK}" stop-opacity="0"/><stop offset="1" stop-color="${INK}" stop-opacity=".85"/></linearGradient><rect width="${SLIDE_WIDTH}" height="${SLIDE_HEIGHT}" fill="url(#side)"/><rect width="${SLIDE_WIDTH}" height="${SLIDE_HEIGHT}" fill="url(#foot)"/>`;

function drawLogo(service, { x, y, width = 92 }) {
  const height = Math.round((width * 17) / 30);
  // All logos use the same ID for their gradient, so replace it with one that is unique on the slide.
  const id = `c${x}-${y}`;
  return `<clipPath id="${id}"><rect x="${x}" y="${y}" width="${width}" height="${height}" rx="9"/></clipPath><g clip-path="url(#${id})">${embedPicture(drawServiceLogo(service), { x, y, width, height }).replaceAll('"g"', `"g${id}"`).replaceAll('#g)', `#g${id})`)}</g>`;
}

const drawText = (text, { x = 44, y, size, fill = '#fff', font = 'plain', maxWidth = 420 }) =>
  `<g fill="${fill}">${drawLabel(text, { x, y, size, font, maxWidth, align: 'start' })}</g>`;

const drawButton = (text, y) =>
  `<rect x="44" y="${y}" width="252" height="50" rx="12" fill="${GREEN}"/><g fill="${INK}">${drawLabel(text, { x: 170, y: y + 16, size: 24, maxWidth: 224 })}</g>`;

function drawTitleSlide(title) {
  const [genre] = title.genres;
  const font = createRandom(`slide of ${title.name}`).pick(MOODS[genre.name].fonts);
  const titleText = layOutTitle(title.name, { font, width: 320, maxHeight: 170, align: 'start' });
  const serviceName = title.where_to_watch.find(({ provider }) => provider.status)?.provider.name;
  const top = 300 - titleText.height;
  return wrapInSvg(
    `${embedPicture(drawWidePicture(title, { leftMargin: 370 }), { x: 0, y: 0, width: SLIDE_WIDTH, height: SLIDE_HEIGHT })}${SHADE}
${drawText(`${genre.name}  ·  ${title.primary_language.name}`.toUpperCase(), { y: top - 42, size: 17, fill: GREEN })}
<g fill="#fff" transform="translate(44 ${top})">${titleText.markup}</g>${serviceName ? drawLogo(findService(serviceName), { x: 44, y: 326, width: 120 }) : ''}`,
  );
}

const formatPrice = ({ free_plan, free_for, currency_symbol, plan_discount }) =>
  free_plan ? `Free ${free_for}` : `${currency_symbol}${plan_discount.price_after_discount} a year`;

function drawAllServicesSlide() {
  const logoWall = partners
    .map((service, i) =>
      drawLogo(service, {
        x: (i % 3) * 168 + 360,
        y: Math.floor(i / 3) * 104 + 20 + (i % 3) * 14,
        width: 154,
      }),
    )
    .join('');
  const titleText = layOutTitle(largestPlan.description, {
    font: 'heading',
    width: 300,
    maxHeight: 190,
    align: 'start',
  });
  return wrapInSvg(
    `<radialGradient id="glow" cx=".75" cy=".4" r=".8"><stop stop-color="#6A2BD9"/><stop offset="1" stop-color="${INK}"/></radialGradient><rect width="${SLIDE_WIDTH}" height="${SLIDE_HEIGHT}" fill="url(#glow)"/><g transform="rotate(-10 580 225)">${logoWall}</g>${SHADE}<g fill="#fff" transform="translate(44 ${280 - titleText.height})">${titleText.markup}</g>${drawButton(formatPrice(largestPlan), 318)}`,
  );
}

function drawPlanSlide(code) {
  const plan = findPlan(code);
  const palette = PALETTES[code === 'strimzo_sports' ? 'night' : 'violet'];
  const canvas = {
    w: SLIDE_WIDTH,
    h: SLIDE_HEIGHT,
    unit: 420,
    horizon: 300,
    palette,
    random: createRandom(`slide ${code}`),
    id: 's',
  };
  const scene = code === 'strimzo_sports' ? SCENES.stadium : SCENES.city;
  const logos = plan.providers
    .slice(0, 3)
    .map(({ name }, i) => drawLogo(findService(name), { x: 44 + i * 104, y: 246 }));
  const titleText = layOutTitle(plan.name, { font: 'heading', width: 330, maxHeight: 120 });
  return wrapInSvg(
    `${drawSky(canvas)}${scene(canvas)}${SHADE}<g fill="#fff" transform="translate(44 ${170 - titleText.height})">${titleText.markup}</g>${drawText(plan.description, { y: 192, size: 20 })}${logos.join('')}${drawButton(formatPrice(plan), 344)}`,
  );
}

const drawQuizSlide = () =>
  wrapInSvg(
    `${embedPicture(drawQuizCover({ headline: 'Premium Quiz Night' }), { x: 160, y: 0, width: SLIDE_WIDTH, height: SLIDE_HEIGHT })}<rect width="160" height="${SLIDE_HEIGHT}" fill="${INK}"/>${SHADE}<g fill="#fff" transform="translate(44 110)">${layOutTitle('Quiz Night', { font: 'jolly', width: 320, maxHeight: 150, align: 'start' }).markup}</g>${drawText('Ten stills, ten seconds', { y: 290, size: 24 })}${drawButton('Play now', 344)}`,
  );

const SLIDE_RENDERERS = { 'all-services': drawAllServicesSlide, 'quiz-night': drawQuizSlide };

export function drawSlide(key, title) {
  if (Object.hasOwn(SLIDE_RENDERERS, key)) return SLIDE_RENDERERS[key]();
  if (findPlan(key)) return drawPlanSlide(key);
  return title && drawTitleSlide(title);
}
