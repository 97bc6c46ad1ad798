import { chanceFor } from '../catalogue/random.mjs';
import { label, titleBlock } from './lettering.mjs';
import { PALETTES } from './palettes.mjs';
import { bust, looksOf } from './portraits.mjs';
import { MOODS, posterOf, silhouette } from './posters.mjs';
import { rain, SCENES, sky } from './scenes.mjs';
import { FIGURES } from './figures.mjs';
import { inside, svg } from './svg.mjs';

const W = 800;
const H = 450;
const cover = (markup, w = W, h = H) => svg(w, h, markup);

const paletteFor = (name, choice = Object.keys(PALETTES)) =>
  PALETTES[chanceFor(`cover ${name}`).pick(choice)];

export function headshot(person) {
  const chance = chanceFor(`headshot of ${person.name}`);
  const palette =
    PALETTES[chance.pick(['dawn', 'teal', 'rose', 'gold', 'violet', 'mustard', 'sea', 'steel', 'neon'])];
  const id = 'h';
  return cover(
    `<linearGradient id="bg" x2=".4" y2="1"><stop stop-color="${palette.sky[1]}"/><stop offset="1" stop-color="${palette.sky[2]}"/></linearGradient><rect width="400" height="400" fill="url(#bg)"/>
<circle cx="200" cy="190" r="150" fill="${palette.sun}" opacity=".28"/><g transform="translate(200 168) scale(1.320)">${bust(looksOf(person), { id, light: palette.sun, dark: palette.land[2], depth: 0.32 })}</g>`,
    400,
    400,
  );
}

/** Draws the same person in other clothes and light, in landscape or portrait format. */
export function portraitPhoto(person, number) {
  const chance = chanceFor(`photo ${number} of ${person.name}`);
  const palette = paletteFor(`${person.name} ${number}`);
  const [width, height] = number % 2 ? [800, 584] : [440, 600];
  const { dress, cloth, trim, turn } = looksOf({ ...person, name: `${person.name} ${number}` });
  const looks = { ...looksOf(person), cloth, trim, turn, dress };
  const x = width * (number % 2 ? chance.between(0.32, 0.68) : 0.5);
  const lights = Array.from({ length: 9 }, () => {
    const size = chance.whole(14, 70);
    return `<circle cx="${chance.whole(0, width)}" cy="${chance.whole(0, height * 0.7)}" r="${size}" opacity="${(12 / (size + 20)).toFixed(2)}"/>`;
  });
  return cover(
    `<linearGradient id="bg" x2=".3" y2="1"><stop stop-color="${palette.sky[0]}"/><stop offset=".6" stop-color="${palette.sky[1]}"/><stop offset="1" stop-color="${palette.sky[2]}"/></linearGradient><rect width="${width}" height="${height}" fill="url(#bg)"/>
<g fill="${palette.sun}">${lights.join('')}</g><path d="M0 ${height * 0.8}Q${width / 2} ${height * 0.7} ${width} ${height * 0.82}V${height}H0Z" fill="${palette.land[1]}"/>
<g transform="translate(${x} ${height * 0.4}) scale(${chance.between(1.5, 2).toFixed(2)})">${bust(looks, { id: 'p', light: palette.sun, dark: palette.land[2], lit: chance.pick(['left', 'right']), depth: 0.38 })}</g>`,
    width,
    height,
  );
}

/** A face and a quotation mark on a plain background. */
export function interviewCover({ headline }, person) {
  const palette = paletteFor(headline, ['teal', 'rose', 'gold', 'violet', 'sea', 'ember']);
  return cover(
    `<rect width="${W}" height="${H}" fill="${palette.land[1]}"/><circle cx="560" cy="240" r="250" fill="${palette.sky[1]}" opacity=".7"/><circle cx="560" cy="240" r="180" fill="${palette.sky[2]}" opacity=".6"/>
<g fill="${palette.accent}">${label('“', { x: 190, y: 96, size: 420, face: 'poster' })}</g>
<g transform="translate(560 214) scale(1.550)">${bust(looksOf(person), { id: 'i', light: palette.sun, dark: palette.land[2], depth: 0.4 })}</g>`,
  );
}

export function quizCover({ headline }) {
  const chance = chanceFor(headline);
  const palette = paletteFor(headline, ['mustard', 'neon', 'violet', 'rose', 'sea']);
  // In columns beside the disc.
  const marks = Array.from({ length: 16 }, (_, i) => {
    const mark = label('?', {
      x: 0,
      y: 0,
      size: chance.whole(50, 130),
      face: chance.pick(['jolly', 'heading', 'poster']),
    });
    return `<g transform="translate(${[100, 200, 600, 700][i % 4] + chance.whole(-14, 14)} ${Math.floor(i / 4) * 118 + (i % 2) * 50 - 36}) rotate(${chance.whole(-30, 30)})" fill="${chance.pick([palette.sun, palette.accent, palette.land[0]])}" opacity="${chance.pick([0.25, 0.5, 0.8])}">${mark}</g>`;
  }).join('');
  return cover(
    `<rect width="${W}" height="${H}" fill="${palette.land[1]}"/>${marks}<circle cx="400" cy="225" r="150" fill="${palette.accent}"/><g fill="${palette.land[2]}">${label('?', { x: 400, y: 118, size: 270, face: 'jolly' })}</g>`,
  );
}

export function podcastCover({ headline }) {
  const chance = chanceFor(headline);
  const palette = paletteFor(headline, ['night', 'ember', 'teal', 'neon']);
  const bars = Array.from({ length: 41 }, (_, i) => {
    const height = 30 + Math.abs(Math.sin(i * 0.55)) * 200 * chance.between(0.5, 1);
    return `<rect x="${i * 19.5 + 6}" y="${225 - height / 2}" width="9" height="${height}" rx="4.500" fill="${i % 3 ? palette.sky[1] : palette.accent}"/>`;
  }).join('');
  return cover(
    `<rect width="${W}" height="${H}" fill="${palette.land[2]}"/>${bars}<rect x="270" width="260" height="${H}" fill="${palette.land[2]}"/><circle cx="400" cy="225" r="112" fill="${palette.accent}"/>
<g fill="${palette.land[2]}"><rect x="372" y="146" width="56" height="104" rx="28"/><path d="M352 214V226A48 48 0 0 0 448 226V214" fill="none" stroke="${palette.land[2]}" stroke-width="11"/><path d="M394 274h12v26h24v12H370v-12h24Z"/></g>`,
  );
}

/** The number in the list's name, and a fan of three posters. */
export function listicleCover({ name }, titles) {
  const palette = paletteFor(name, ['gold', 'violet', 'teal', 'ember', 'sea']);
  const number = /^\d+/.exec(name)?.[0] ?? 'Best';
  const fan = [-11, 10, 0].map((turn, i) => {
    const poster = inside(posterOf(titles[i]), -105, -158, 210, 315);
    return `<g transform="translate(${[458, 606, 532][i]} ${i === 2 ? 226 : 248}) rotate(${turn})"><rect x="-111" y="-164" width="222" height="327" rx="6" fill="#fff"/>${poster}</g>`;
  });
  const block = titleBlock(number, { face: 'poster', width: 220, height: 220 });
  return cover(
    `<rect width="${W}" height="${H}" fill="${palette.land[1]}"/><circle cx="200" cy="225" r="260" fill="${palette.land[0]}" opacity=".6"/><g fill="${palette.accent}" transform="translate(84 ${225 - block.height / 2})">${block.markup}</g>${fan.join('')}`,
  );
}

/** Dark on the left, where the app puts the plan's text. */
export function planCover({ plan_code }) {
  const colours = {
    strimzo_one: 'sea',
    strimzo_mini: 'rose',
    strimzo_plus: 'violet',
    strimzo_sports: 'night',
    strimzo_max: 'ember',
  };
  const palette = PALETTES[colours[plan_code] ?? 'teal'];
  const chance = chanceFor(plan_code);
  const place = { w: W, h: H, u: 420, ground: 300, palette, chance, id: 'p' };
  const scene =
    plan_code === 'strimzo_sports' ? SCENES.stadium(place) : SCENES.rangoli({ ...place, w: W * 1.45 });
  return cover(
    `<linearGradient id="words"><stop offset=".25" stop-color="${palette.land[2]}"/><stop offset=".5" stop-color="${palette.land[2]}" stop-opacity=".7"/><stop offset="1" stop-color="${palette.land[2]}" stop-opacity="0"/></linearGradient>
${sky(place)}${scene}<rect width="${W}" height="${H}" fill="url(#words)"/>`,
  );
}

/** Banner 1 is the rain offer, 2 a wall of posters, 3 the quiz. */
export function bannerPicture(number, titles) {
  if (number === 3) return quizCover({ headline: 'Quiz Night' });
  if (number === 2) {
    const wall = Array.from({ length: 18 }, (_, i) =>
      inside(posterOf(titles[i]), (i % 6) * 152 - 40, Math.floor(i / 6) * 224 - 90 + (i % 2) * 26, 144, 216),
    ).join('');
    return cover(
      `<rect width="${W}" height="${H}" fill="#100721"/><g transform="rotate(-7 400 225)">${wall}</g>`,
    );
  }
  const place = {
    w: W,
    h: H,
    u: 420,
    ground: 250,
    palette: PALETTES.teal,
    chance: chanceFor('rain offer'),
    id: 'r',
  };
  return cover(
    `${sky(place)}${SCENES.city(place)}${silhouette(place, 385, 420, 1.9, FIGURES.umbrella)}${rain(place)}${rain(place)}`,
  );
}

/** Shows one of the genre's scenes. */
export function genreTile({ name }) {
  const mood = MOODS[name];
  const place = {
    w: 200,
    h: 200,
    u: 150,
    ground: 130,
    palette: PALETTES[mood.light[0]],
    chance: chanceFor(`tile ${name}`),
    id: 'g',
  };
  return cover(`${sky(place)}${SCENES[mood.scenes[0]](place)}`, 200, 200);
}
