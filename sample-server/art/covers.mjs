import { createRandom } from '../catalogue/random.mjs';
import { drawLabel, layOutTitle } from './lettering.mjs';
import { PALETTES, pickPalette } from './palettes.mjs';
import { drawBust, getLooks } from './portraits.mjs';
import { MOODS, drawPoster, drawSilhouette } from './posters.mjs';
import { drawRain, SCENES, drawSky } from './scenes.mjs';
import { FIGURES } from './figures.mjs';
import { embedPicture, createSvg } from './svg.mjs';

const COVER_WIDTH = 800;
const COVER_HEIGHT = 450;
const wrapInSvg = (markup) => createSvg(COVER_WIDTH, COVER_HEIGHT, markup);

export function drawInterviewCover({ headline }, person) {
  const palette = pickPalette(headline, ['teal', 'rose', 'gold', 'violet', 'sea', 'ember']);
  return wrapInSvg(
    `<rect width="${COVER_WIDTH}" height="${COVER_HEIGHT}" fill="${palette.land[1]}"/><circle cx="560" cy="240" r="250" fill="${palette.sky[1]}" opacity=".7"/><circle cx="560" cy="240" r="180" fill="${palette.sky[2]}" opacity=".6"/>
<g fill="${palette.accent}">${drawLabel('“', { x: 190, y: 96, size: 420, font: 'poster' })}</g>
<g transform="translate(560 214) scale(1.550)">${drawBust(getLooks(person), { id: 'i', light: palette.sun, dark: palette.land[2], shadeOpacity: 0.4 })}</g>`,
  );
}

export function drawQuizCover({ headline }) {
  const random = createRandom(headline);
  const palette = pickPalette(headline, ['mustard', 'neon', 'violet', 'rose', 'sea']);
  // The question marks are in two columns on each side of the disc in the middle.
  const questionMarks = Array.from({ length: 16 }, (_, i) => {
    const questionMark = drawLabel('?', {
      x: 0,
      y: 0,
      size: random.integer(50, 130),
      font: random.pick(['jolly', 'heading', 'poster']),
    });
    return `<g transform="translate(${[100, 200, 600, 700][i % 4] + random.integer(-14, 14)} ${Math.floor(i / 4) * 118 + (i % 2) * 50 - 36}) rotate(${random.integer(-30, 30)})" fill="${random.pick([palette.sun, palette.accent, palette.land[0]])}" opacity="${random.pick([0.25, 0.5, 0.8])}">${questionMark}</g>`;
  }).join('');
  return wrapInSvg(
    `<rect width="${COVER_WIDTH}" height="${COVER_HEIGHT}" fill="${palette.land[1]}"/>${questionMarks}<circle cx="400" cy="225" r="150" fill="${palette.accent}"/><g fill="${palette.land[2]}">${drawLabel('?', { x: 400, y: 118, size: 270, font: 'jolly' })}</g>`,
  );
}

export function drawPodcastCover({ headline }) {
  const random = createRandom(headline);
  const palette = pickPalette(headline, ['night', 'ember', 'teal', 'neon']);
  const bars = Array.from({ length: 41 }, (_, i) => {
    const height = 30 + Math.abs(Math.sin(i * 0.55)) * 200 * random.between(0.5, 1);
    return `<rect x="${i * 19.5 + 6}" y="${225 - height / 2}" width="9" height="${height}" rx="4.500" fill="${i % 3 ? palette.sky[1] : palette.accent}"/>`;
  }).join('');
  return wrapInSvg(
    `<rect width="${COVER_WIDTH}" height="${COVER_HEIGHT}" fill="${palette.land[2]}"/>${bars}<rect x="270" width="260" height="${COVER_HEIGHT}" fill="${palette.land[2]}"/><circle cx="400" cy="225" r="112" fill="${palette.accent}"/>
<g fill="${palette.land[2]}"><rect x="372" y="146" width="56" height="104" rx="28"/><path d="M352 214V226A48 48 0 0 0 448 226V214" fill="none" stroke="${palette.land[2]}" stroke-width="11"/><path d="M394 274h12v26h24v12H370v-12h24Z"/></g>`,
  );
}

export function drawListicleCover({ name }, titles) {
  const palette = pickPalette(name, ['gold', 'violet', 'teal', 'ember', 'sea']);
  const text = /^\d+/.exec(name)?.[0] ?? 'Best';
  const posters = [
    [458, 248, -11],
    [606, 248, 10],
    [532, 226, 0],
  ].map(([x, y, angle], i) => {
    const poster = embedPicture(drawPoster(titles[i]), { x: -105, y: -158, width: 210, height: 315 });
    return `<g transform="translate(${x} ${y}) rotate(${angle})"><rect x="-111" y="-164" width="222" height="327" rx="6" fill="#fff"/>${poster}</g>`;
  });
  const lettering = layOutTitle(text, { font: 'poster', width: 220, maxHeight: 220 });
  return wrapInSvg(
    `<rect width="${COVER_WIDTH}" height="${COVER_HEIGHT}" fill="${palette.land[1]}"/><circle cx="200" cy="225" r="260" fill="${palette.land[0]}" opacity=".6"/><g fill="${palette.accent}" transform="translate(84 ${225 - lettering.height / 2})">${lettering.markup}</g>${posters.join('')}`,
  );
}

/** The picture is dark on the left, where the app shows text. */
export function drawPlanCover({ plan_code }) {
  const paletteNames = {
    strimzo_one: 'sea',
    strimzo_mini: 'rose',
    strimzo_plus: 'violet',
    strimzo_sports: 'night',
    strimzo_max: 'ember',
  };
  const palette = PALETTES[paletteNames[plan_code] ?? 'teal'];
  const random = createRandom(plan_code);
  const canvas = { w: COVER_WIDTH, h: COVER_HEIGHT, unit: 420, horizon: 300, palette, random, id: 'p' };
  // The rangoli is in the middle of its canvas, so a wider canvas moves it to the right, away from the text.
  const scene =
    plan_code === 'strimzo_sports'
      ? SCENES.stadium(canvas)
      : SCENES.rangoli({ ...canvas, w: COVER_WIDTH * 1.45 });
  return wrapInSvg(
    `<linearGradient id="words"><stop offset=".25" stop-color="${palette.land[2]}"/><stop offset=".5" stop-color="${palette.land[2]}" stop-opacity=".7"/><stop offset="1" stop-color="${palette.land[2]}" stop-opacity="0"/></linearGradient>
${drawSky(canvas)}${scene}<rect width="${COVER_WIDTH}" height="${COVER_HEIGHT}" fill="url(#words)"/>`,
  );
}

function drawMonsoonBanner() {
  const canvas = {
    w: COVER_WIDTH,
    h: COVER_HEIGHT,
    unit: 420,
    horizon: 250,
    palette: PALETTES.teal,
    random: createRandom('rain offer'),
    id: 'r',
  };
  return wrapInSvg(
    `${drawSky(canvas)}${SCENES.city(canvas)}${drawSilhouette(canvas, { x: 385, y: 420, scale: 1.9, figure: FIGURES.umbrella })}${drawRain(canvas)}${drawRain(canvas)}`,
  );
}

function drawPlanBanner(titles) {
  const posterWall = Array.from({ length: 18 }, (_, i) =>
    embedPicture(drawPoster(titles[i]), {
      x: (i % 6) * 152 - 40,
      y: Math.floor(i / 6) * 224 - 90 + (i % 2) * 26,
      width: 144,
      height: 216,
    }),
  ).join('');
  return wrapInSvg(
    `<rect width="${COVER_WIDTH}" height="${COVER_HEIGHT}" fill="#100721"/><g transform="rotate(-7 400 225)">${posterWall}</g>`,
  );
}

/** Functions that draw the pictures in catalogue/banners.mjs, keyed by the number in the file name. */
export const BANNER_DRAWERS = {
  1: drawMonsoonBanner,
  2: drawPlanBanner,
  3: () => drawQuizCover({ headline: 'Quiz Night' }),
};

export function drawGenreCover({ name }) {
  const mood = MOODS[name];
  const canvas = {
    w: 200,
    h: 200,
    unit: 150,
    horizon: 130,
    palette: PALETTES[mood.palettes[0]],
    random: createRandom(`tile ${name}`),
    id: 'g',
  };
  return createSvg(200, 200, `${drawSky(canvas)}${SCENES[mood.scenes[0]](canvas)}`);
}
