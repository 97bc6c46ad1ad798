import { people } from '../catalogue/people.mjs';
import { drawSportsPicture } from './sports.mjs';
import { createRandom } from '../catalogue/random.mjs';
import { findEmblem } from './emblems.mjs';
import { FIGURES } from './figures.mjs';
import { drawLabel, layOutTitle } from './lettering.mjs';
import { PALETTES } from './palettes.mjs';
import { drawBust, getLooks } from './portraits.mjs';
import { drawRain, SCENES, drawSky } from './scenes.mjs';
import { createSvg } from './svg.mjs';

/** The scenes, palettes and fonts that suit each genre. Scenes that are listed twice are more common. */
export const MOODS = {
  Action: {
    scenes: ['city', 'rails', 'dunes'],
    palettes: ['ember', 'steel', 'neon'],
    fonts: ['heading', 'narrow'],
  },
  Adventure: {
    scenes: ['mountains', 'dunes', 'sea', 'rails'],
    palettes: ['dawn', 'sea', 'gold'],
    fonts: ['heading', 'painted', 'roman'],
  },
  Animation: { scenes: ['roofs', 'forest', 'space'], palettes: ['violet', 'mustard'], fonts: ['jolly'] },
  Biography: {
    scenes: ['stage', 'stadium', 'fields'],
    palettes: ['gold', 'steel'],
    fonts: ['roman', 'heading'],
  },
  Comedy: {
    scenes: ['sunburst', 'rangoli', 'roofs', 'street'],
    palettes: ['mustard', 'rose', 'sea', 'paper'],
    fonts: ['jolly', 'painted', 'heading'],
  },
  Crime: {
    scenes: ['city', 'street', 'rails'],
    palettes: ['night', 'teal', 'ember', 'steel'],
    fonts: ['heading', 'narrow', 'poster'],
  },
  Documentary: {
    scenes: ['mountains', 'sea', 'palms', 'fields', 'forest'],
    palettes: ['sea', 'moss', 'dawn', 'gold'],
    fonts: ['plain', 'elegant'],
  },
  Drama: {
    scenes: ['mountains', 'palms', 'fields', 'sea', 'street', 'roofs'],
    palettes: ['dawn', 'teal', 'gold', 'rose', 'sea'],
    fonts: ['elegant', 'poster', 'roman'],
  },
  Family: {
    scenes: ['roofs', 'rangoli', 'fields', 'sunburst'],
    palettes: ['mustard', 'dawn', 'sea', 'rose'],
    fonts: ['jolly', 'painted'],
  },
  Fantasy: {
    scenes: ['forest', 'space', 'mountains', 'palace'],
    palettes: ['violet', 'moss', 'rose'],
    fonts: ['roman', 'painted'],
  },
  Historical: {
    scenes: ['palace', 'dunes', 'palace'],
    palettes: ['gold', 'ember', 'dawn'],
    fonts: ['roman', 'poster'],
  },
  Horror: {
    scenes: ['house', 'forest'],
    palettes: ['moss', 'steel', 'ember', 'teal'],
    fonts: ['poster', 'narrow'],
  },
  Musical: {
    scenes: ['stage', 'rangoli', 'city'],
    palettes: ['neon', 'rose', 'ember', 'violet'],
    fonts: ['script', 'jolly'],
  },
  Mystery: {
    scenes: ['house', 'sea', 'street', 'forest'],
    palettes: ['teal', 'night', 'moss', 'steel'],
    fonts: ['elegant', 'poster', 'narrow'],
  },
  Romance: {
    scenes: ['sea', 'city', 'palms', 'fields', 'street'],
    palettes: ['rose', 'dawn', 'neon', 'sea'],
    fonts: ['script', 'elegant'],
  },
  'Sci-Fi': {
    scenes: ['space', 'city'],
    palettes: ['violet', 'neon', 'teal', 'night'],
    fonts: ['narrow', 'plain'],
  },
  Sports: {
    scenes: ['stadium', 'fields', 'stadium'],
    palettes: ['night', 'steel', 'sea'],
    fonts: ['heading', 'narrow'],
  },
  Thriller: {
    scenes: ['street', 'rails', 'forest', 'city', 'house'],
    palettes: ['steel', 'night', 'ember', 'teal', 'moss'],
    fonts: ['narrow', 'heading', 'poster'],
  },
};

const peopleById = new Map(people.map((person) => [person.id, person]));

/** Picks what the pictures of a title have in common, so that users recognise it. Some pictures use another scene. */
function pickArtwork(title) {
  const random = createRandom(`art of ${title.name}`);
  const genre = title.genres[0].name;
  const mood = MOODS[genre];
  return {
    random,
    genre,
    id: `p${random.integer(0, 1e6)}`,
    palette: PALETTES[random.pick(mood.palettes)],
    scene: SCENES[random.pick(mood.scenes)],
    font: random.pick(mood.fonts),
    cast: title.casts.map(({ cast }) => peopleById.get(cast._id)),
    title,
  };
}

/** Creates a filter that tints people in the colour of the sky. */
const createTintFilter = ({ id, palette }) =>
  `<filter id="${id}tint" x="-5%" y="-5%" width="110%" height="110%"><feFlood flood-color="${palette.sky[1]}" flood-opacity=".42" result="air"/><feComposite in="air" in2="SourceAlpha" operator="in" result="shape"/><feBlend in="shape" in2="SourceGraphic" mode="soft-light"/></filter>`;

function drawPerson(art, castIndex, { x, y, scale, lightSide = 'left' }) {
  const actor = art.cast[castIndex % art.cast.length];
  const bustMarkup = drawBust(getLooks(actor), {
    id: `${art.id}b${castIndex}`,
    light: art.palette.sun,
    dark: art.palette.land[2],
    lightSide,
    shadeOpacity: 0.5,
  });
  const tilt = createRandom(art.id + castIndex).integer(-5, 5);
  return `<g filter="url(#${art.id}tint)"><g transform="translate(${x} ${y}) rotate(${tilt}) scale(${scale})">${bustMarkup}</g></g>`;
}

/** Draws one or more people in the distance, with light around them. */
export const drawSilhouette = (
  { id, palette, random },
  { x, y, scale, figure = FIGURES[random.pick(Object.keys(FIGURES))] },
) =>
  `<radialGradient id="${id}pool"><stop stop-color="${palette.sun}" stop-opacity=".85"/><stop offset="1" stop-color="${palette.sun}" stop-opacity="0"/></radialGradient><g transform="translate(${x} ${y}) scale(${scale})" fill="${palette.land[2]}" color="${palette.land[2]}"><ellipse cy="-50" rx="130" ry="90" fill="url(#${id}pool)"/>${figure}</g>`;

const drawBackdrop = (art, { w, h, unit = w, ...options }) => {
  const canvas = { w, h, unit, ...options, palette: art.palette, random: art.random, id: art.id };
  return drawSky(canvas) + art.scene(canvas);
};

const drawFade = ({ id, palette }, { w, h, from, strength = 0.96 }) =>
  `<linearGradient id="${id}fade" x1="0" y1="0" x2="0" y2="1"><stop stop-color="${palette.land[2]}" stop-opacity="0"/><stop offset=".62" stop-color="${palette.land[2]}" stop-opacity="${strength}"/><stop offset="1" stop-color="${palette.land[2]}"/></linearGradient><rect y="${from}" width="${w}" height="${h - from}" fill="url(#${id}fade)"/>`;

const POSTER_WIDTH = 400;
const POSTER_HEIGHT = 600;

/** Draws the title on a poster. `y` is its bottom, or its top if `verticalAlign` is "start". */
function drawTitle(art, { y, maxHeight, width = 340, verticalAlign = 'end', colour, hasShadow = true }) {
  const lines = layOutTitle(
    art.font === 'heading' || art.font === 'narrow' ? art.title.name.toUpperCase() : art.title.name,
    {
      font: art.font,
      width,
      maxHeight,
      stacked: art.font === 'heading' || art.font === 'poster',
      spacing: art.font === 'plain' ? 0.02 : 0,
    },
  );
  const top = verticalAlign === 'end' ? y - lines.height : y;
  const fill = colour ?? (art.random.boolean(0.55) ? art.palette.ink : art.palette.accent);
  return {
    top,
    bottom: top + lines.height,
    markup: `<g class="words" transform="translate(${(POSTER_WIDTH - width) / 2} ${top})"><g transform="translate(2.500 3)" fill="${art.palette.land[2]}" opacity="${hasShadow ? '.55' : 0}">${lines.markup}</g><g fill="${fill}">${lines.markup}</g></g>`,
  };
}

function drawCredits(art, width = 340) {
  const { title, palette } = art;
  const crewText = title.crews.map(({ crew, role_name }) => `${role_name} ${crew.name}`).join('   ');
  return `<g class="words" fill="${palette.ink}" opacity=".62">${drawLabel(crewText.toUpperCase(), { x: POSTER_WIDTH / 2, y: 566, size: 11, font: 'narrow', maxWidth: width })}${drawLabel(`${title.primary_language.name}  ·  ${title.release_year}`.toUpperCase(), { x: POSTER_WIDTH / 2, y: 579, size: 10, font: 'narrow', spacing: 0.12 })}</g>`;
}

const LAYOUTS = {
  hero(art) {
    const titleText = drawTitle(art, { y: 552, maxHeight: 118 });
    return `${drawBackdrop(art, { w: POSTER_WIDTH, h: POSTER_HEIGHT, horizon: 330 })}${drawPerson(art, 0, { x: 200, y: 250, scale: 1.62, lightSide: art.random.pick(['left', 'right']) })}${drawFade(art, { w: POSTER_WIDTH, h: POSTER_HEIGHT, from: 300 })}${titleText.markup}${drawCredits(art)}`;
  },
  duo(art) {
    const titleText = drawTitle(art, { y: 552, maxHeight: 112 });
    // Leave out the railway, because a train between the two heads would look like a third head.
    return `${drawBackdrop(art, { w: POSTER_WIDTH, h: POSTER_HEIGHT, horizon: 320, hasRailway: false })}${drawPerson(art, 0, { x: 132, y: 208, scale: 1.28, lightSide: 'right' })}${drawPerson(art, 1, { x: 274, y: 286, scale: 1.22 })}${drawFade(art, { w: POSTER_WIDTH, h: POSTER_HEIGHT, from: 310 })}${titleText.markup}${drawCredits(art)}`;
  },
  ensemble(art) {
    const titleText = drawTitle(art, { y: 552, maxHeight: 104 });
    const positions = [
      [200, 170, 1.02],
      [92, 256, 0.88],
      [308, 252, 0.88],
      [158, 330, 0.84],
      [254, 336, 0.84],
    ];
    return `${drawBackdrop(art, { w: POSTER_WIDTH, h: POSTER_HEIGHT, horizon: 300 })}${positions.map(([x, y, scale], i) => drawPerson(art, i, { x, y, scale, lightSide: x < 200 ? 'left' : 'right' })).join('')}${drawFade(art, { w: POSTER_WIDTH, h: POSTER_HEIGHT, from: 340 })}${titleText.markup}${drawCredits(art)}`;
  },
  /** One or more small people in a large landscape. */
  lone(art) {
    const titleText = drawTitle(art, { y: 100, maxHeight: 150, verticalAlign: 'start' });
    const figure = drawSilhouette(art, { x: 200, y: 508, scale: 1.15 });
    const shade = `<linearGradient id="${art.id}shade" x1="0" y1="0" x2="0" y2="1"><stop stop-color="${art.palette.land[2]}" stop-opacity=".8"/><stop offset=".7" stop-color="${art.palette.land[2]}" stop-opacity=".6"/><stop offset="1" stop-color="${art.palette.land[2]}" stop-opacity="0"/></linearGradient><rect width="${POSTER_WIDTH}" height="${titleText.bottom / 0.7}" fill="url(#${art.id}shade)"/>`;
    return `${drawBackdrop(art, { w: POSTER_WIDTH, h: POSTER_HEIGHT, horizon: 380 })}${shade}${figure}${drawFade(art, { w: POSTER_WIDTH, h: POSTER_HEIGHT, from: 480, strength: 0.7 })}${titleText.markup}${drawCredits(art)}`;
  },
  /** A double exposure: a person whose shoulders fade into a landscape. */
  exposure(art) {
    const { id, palette } = art;
    const titleText = drawTitle(art, { y: 550, maxHeight: 108, colour: palette.ink });
    const face = drawPerson(art, 0, { x: 200, y: 196, scale: 1.62 });
    // The narrow street doesn't work as a distant landscape.
    const scene = art.scene === SCENES.street ? SCENES.city : art.scene;
    const shape = face.replace(/filter="[^"]*"/, `filter="url(#${id}white)"`);
    return `<rect width="${POSTER_WIDTH}" height="${POSTER_HEIGHT}" fill="${palette.sky[2]}"/><rect width="${POSTER_WIDTH}" height="${POSTER_HEIGHT}" fill="${palette.sun}" opacity=".45"/><circle cx="200" cy="190" r="172" fill="${palette.sky[1]}" opacity=".5"/>${face}
<filter id="${id}white"><feColorMatrix values="0 0 0 0 1 0 0 0 0 1 0 0 0 0 1 0 0 0 1 0"/></filter><mask id="${id}mask">${shape}</mask>
<linearGradient id="${id}down" x1="0" y1="0" x2="0" y2="1"><stop offset=".54" stop-color="#000"/><stop offset=".64" stop-color="#fff"/></linearGradient><mask id="${id}low"><rect width="${POSTER_WIDTH}" height="${POSTER_HEIGHT}" fill="url(#${id}down)"/></mask>
<g mask="url(#${id}low)"><g mask="url(#${id}mask)">${drawBackdrop({ ...art, scene }, { w: POSTER_WIDTH, h: POSTER_HEIGHT, unit: 220, horizon: 430 })}</g></g>${drawFade(art, { w: POSTER_WIDTH, h: POSTER_HEIGHT, from: 400 })}${titleText.markup}${drawCredits(art)}`;
  },
  /** A face that is larger than the poster. */
  closeup(art) {
    const titleText = drawTitle(art, { y: 552, maxHeight: 124 });
    const isFaceOnLeft = art.random.boolean(0.5);
    return `${drawBackdrop(art, { w: POSTER_WIDTH, h: POSTER_HEIGHT, horizon: 360 })}${drawPerson(art, 0, { x: isFaceOnLeft ? 128 : 272, y: 272, scale: 2.5, lightSide: isFaceOnLeft ? 'right' : 'left' })}${drawFade(art, { w: POSTER_WIDTH, h: POSTER_HEIGHT, from: 320 })}${titleText.markup}${drawCredits(art)}`;
  },
  emblem(art) {
    const { palette, title } = art;
    const isPaper = palette === PALETTES.paper;
    const titleText = drawTitle(art, {
      y: 540,
      maxHeight: 136,
      width: 316,
      colour: isPaper ? palette.land[2] : palette.ink,
      hasShadow: false,
    });
    const [backgroundColour, emblemColour, detailColour] = isPaper
      ? [palette.sky[0], palette.sun, palette.land[2]]
      : [palette.land[1], palette.accent, palette.land[2]];
    return `<rect width="${POSTER_WIDTH}" height="${POSTER_HEIGHT}" fill="${backgroundColour}"/><g class="emblem"><circle cx="200" cy="214" r="158" fill="${palette.land[0]}" opacity=".45"/><circle cx="200" cy="214" r="126" fill="${palette.land[0]}" opacity=".6"/>
<g transform="translate(200 214) scale(1.280)">${findEmblem(title.short_synopsis).draw(emblemColour, detailColour)}</g></g><rect x="14" y="14" width="372" height="572" rx="14" fill="none" stroke="${emblemColour}" stroke-width="2.500"/>${titleText.markup}<g transform="translate(0 -6)">${drawCredits({ ...art, palette: { ...palette, ink: isPaper ? palette.land[2] : palette.ink } }, 316)}</g>`;
  },
};

/** Layouts that are listed twice are more common. Other types, such as "web-series", use the layouts of `show`. */
const LAYOUTS_BY_TYPE = {
  movie: ['hero', 'duo', 'duo', 'lone', 'exposure', 'closeup', 'lone', 'emblem'],
  show: ['closeup', 'duo', 'hero', 'ensemble', 'exposure', 'ensemble', 'lone'],
  short_film: ['emblem', 'lone', 'emblem'],
  documentary: ['lone', 'exposure'],
};

export function drawPoster(title) {
  if (title.content_type === 'sport') return drawSportsPicture(title, POSTER_WIDTH, POSTER_HEIGHT);
  const art = pickArtwork(title);
  const layout = art.random.pick(LAYOUTS_BY_TYPE[title.content_type] ?? LAYOUTS_BY_TYPE.show);
  const isRaining = ['Thriller', 'Crime', 'Romance'].includes(art.genre) && art.random.boolean(0.3);
  return createSvg(
    POSTER_WIDTH,
    POSTER_HEIGHT,
    `${createTintFilter(art)}${LAYOUTS[layout](art)}${isRaining ? drawRain({ w: POSTER_WIDTH, h: POSTER_HEIGHT, random: art.random }) : ''}`,
  );
}

/**
 * Draws a wide picture of a title, without text. `shot` 0 has the same scene as the poster, and other shots can show a
 * different scene and different people. `leftMargin` is the width on the left that stays free of people.
 */
export function drawWidePicture(title, { shot = 0, leftMargin = 0 } = {}) {
  if (title.content_type === 'sport') return drawSportsPicture(title, 800, 450);
  const art = pickArtwork(title);
  const [w, h] = [800, 450];
  const random = createRandom(`${title.name} shot ${shot}`);
  const shotArt = { ...art, random, scene: shot ? SCENES[random.pick(MOODS[art.genre].scenes)] : art.scene };
  const peopleCount = art.cast.length ? random.pick(shot ? [1, 2, 2, 3, 0] : [1, 2, 3]) : 0;
  const side = random.pick([-1, 1]);
  const positions = [
    [],
    [[400 + side * 150, 240, 1.7]],
    [
      [235, 225, 1.35],
      [560, 235, 1.3],
    ],
    [
      [170, 262, 1.1],
      [400, 228, 1.25],
      [630, 262, 1.1],
    ],
  ][peopleCount];
  const firstCastIndex = shot % (art.cast.length || 1);
  const shiftRight = (x) => leftMargin + x * (1 - leftMargin / w);
  const peopleMarkup = positions
    .map(([x, y, scale], i) =>
      drawPerson(shotArt, firstCastIndex + i, {
        x: shiftRight(x),
        y,
        scale,
        lightSide: x < 400 ? 'left' : 'right',
      }),
    )
    .join('');
  // Three people, or text on the left, would hide most of the railway.
  const hasRailway = peopleCount < 3 && !leftMargin;
  const distantPeople = peopleCount
    ? ''
    : drawSilhouette(shotArt, { x: shiftRight(400 + side * 120), y: 400, scale: 1.3 });
  const background = drawBackdrop(shotArt, { w, h, unit: 420, horizon: 250, hasRailway });
  return createSvg(
    w,
    h,
    `${createTintFilter(art)}<g transform="translate(${leftMargin * 0.4} 0)">${background}</g>${peopleMarkup}${distantPeople}`,
  );
}
