import { people } from '../catalogue/people.mjs';
import { fixture } from './fixtures.mjs';
import { chanceFor } from '../catalogue/random.mjs';
import { emblemFor } from './emblems.mjs';
import { FIGURES } from './figures.mjs';
import { label, titleBlock } from './lettering.mjs';
import { PALETTES } from './palettes.mjs';
import { bust, looksOf } from './portraits.mjs';
import { rain, SCENES, sky } from './scenes.mjs';
import { svg } from './svg.mjs';

/** Scenes, palettes and fonts for each genre. */
export const MOODS = {
  Action: {
    scenes: ['city', 'rails', 'dunes'],
    light: ['ember', 'steel', 'neon'],
    faces: ['heading', 'narrow'],
  },
  Adventure: {
    scenes: ['mountains', 'dunes', 'sea', 'rails'],
    light: ['dawn', 'sea', 'gold'],
    faces: ['heading', 'painted', 'roman'],
  },
  Animation: { scenes: ['roofs', 'forest', 'space'], light: ['violet', 'mustard'], faces: ['jolly'] },
  Biography: {
    scenes: ['stage', 'stadium', 'fields'],
    light: ['gold', 'steel'],
    faces: ['roman', 'heading'],
  },
  Comedy: {
    scenes: ['sunburst', 'rangoli', 'roofs', 'street'],
    light: ['mustard', 'rose', 'sea', 'paper'],
    faces: ['jolly', 'painted', 'heading'],
  },
  Crime: {
    scenes: ['city', 'street', 'rails'],
    light: ['night', 'teal', 'ember', 'steel'],
    faces: ['heading', 'narrow', 'poster'],
  },
  Documentary: {
    scenes: ['mountains', 'sea', 'palms', 'fields', 'forest'],
    light: ['sea', 'moss', 'dawn', 'gold'],
    faces: ['plain', 'elegant'],
  },
  Drama: {
    scenes: ['mountains', 'palms', 'fields', 'sea', 'street', 'roofs'],
    light: ['dawn', 'teal', 'gold', 'rose', 'sea'],
    faces: ['elegant', 'poster', 'roman'],
  },
  Family: {
    scenes: ['roofs', 'rangoli', 'fields', 'sunburst'],
    light: ['mustard', 'dawn', 'sea', 'rose'],
    faces: ['jolly', 'painted'],
  },
  Fantasy: {
    scenes: ['forest', 'space', 'mountains', 'palace'],
    light: ['violet', 'moss', 'rose'],
    faces: ['roman', 'painted'],
  },
  Historical: {
    scenes: ['palace', 'dunes', 'palace'],
    light: ['gold', 'ember', 'dawn'],
    faces: ['roman', 'poster'],
  },
  Horror: {
    scenes: ['house', 'forest'],
    light: ['moss', 'steel', 'ember', 'teal'],
    faces: ['poster', 'narrow'],
  },
  Musical: {
    scenes: ['stage', 'rangoli', 'city'],
    light: ['neon', 'rose', 'ember', 'violet'],
    faces: ['script', 'jolly'],
  },
  Mystery: {
    scenes: ['house', 'sea', 'street', 'forest'],
    light: ['teal', 'night', 'moss', 'steel'],
    faces: ['elegant', 'poster', 'narrow'],
  },
  Romance: {
    scenes: ['sea', 'city', 'palms', 'fields', 'street'],
    light: ['rose', 'dawn', 'neon', 'sea'],
    faces: ['script', 'elegant'],
  },
  'Sci-Fi': {
    scenes: ['space', 'city'],
    light: ['violet', 'neon', 'teal', 'night'],
    faces: ['narrow', 'plain'],
  },
  Sports: {
    scenes: ['stadium', 'fields', 'stadium'],
    light: ['night', 'steel', 'sea'],
    faces: ['heading', 'narrow'],
  },
  Thriller: {
    scenes: ['street', 'rails', 'forest', 'city', 'house'],
    light: ['steel', 'night', 'ember', 'teal', 'moss'],
    faces: ['narrow', 'heading', 'poster'],
  },
};

const byId = new Map(people.map((person) => [person.id, person]));

/** Picks a title's palette, scene and cast. Its poster and wide pictures share them, so that users recognize it. */
function castingOf(title) {
  const chance = chanceFor(`art of ${title.name}`);
  const genre = title.genres[0].name;
  const mood = MOODS[genre];
  return {
    chance,
    genre,
    id: `p${chance.whole(0, 1e6)}`,
    palette: PALETTES[chance.pick(mood.light)],
    scene: SCENES[chance.pick(mood.scenes)],
    face: chance.pick(mood.faces),
    cast: title.casts.map(({ cast }) => byId.get(cast._id)),
    title,
  };
}

/** Tints people with the color of the air around them. */
const tint = ({ id, palette }) =>
  `<filter id="${id}tint" x="-5%" y="-5%" width="110%" height="110%"><feFlood flood-color="${palette.sky[1]}" flood-opacity=".42" result="air"/><feComposite in="air" in2="SourceAlpha" operator="in" result="shape"/><feBlend in="shape" in2="SourceGraphic" mode="soft-light"/></filter>`;

function person(art, index, x, y, scale, lit = 'left') {
  const who = art.cast[index % art.cast.length];
  const drawn = bust(looksOf(who), {
    id: `${art.id}b${index}`,
    light: art.palette.sun,
    dark: art.palette.land[2],
    lit,
    depth: 0.5,
  });
  const tilt = chanceFor(art.id + index).whole(-5, 5);
  return `<g filter="url(#${art.id}tint)"><g transform="translate(${x} ${y}) rotate(${tilt}) scale(${scale})">${drawn}</g></g>`;
}

/** One or more small people in the distance, in a pool of light. */
export const silhouette = (
  { id, palette, chance },
  x,
  y,
  scale,
  figure = FIGURES[chance.pick(Object.keys(FIGURES))],
) =>
  `<radialGradient id="${id}pool"><stop stop-color="${palette.sun}" stop-opacity=".85"/><stop offset="1" stop-color="${palette.sun}" stop-opacity="0"/></radialGradient><g transform="translate(${x} ${y}) scale(${scale})" fill="${palette.land[2]}" color="${palette.land[2]}"><ellipse cy="-50" rx="130" ry="90" fill="url(#${id}pool)"/>${figure}</g>`;

const backdrop = (art, { w, h, u = w, ...more }) => {
  const place = { w, h, u, ...more, palette: art.palette, chance: art.chance, id: art.id };
  return sky(place) + art.scene(place);
};

const fade = ({ id, palette }, { w, h, from, strength = 0.96 }) =>
  `<linearGradient id="${id}fade" x1="0" y1="0" x2="0" y2="1"><stop stop-color="${palette.land[2]}" stop-opacity="0"/><stop offset=".62" stop-color="${palette.land[2]}" stop-opacity="${strength}"/><stop offset="1" stop-color="${palette.land[2]}"/></linearGradient><rect y="${from}" width="${w}" height="${h - from}" fill="url(#${id}fade)"/>`;

const W = 400;
const H = 600;

function lettering(art, { y, height, width = 340, align = 'end', colour }) {
  const block = titleBlock(
    art.face === 'heading' || art.face === 'narrow' ? art.title.name.toUpperCase() : art.title.name,
    {
      face: art.face,
      width,
      height,
      stacked: art.face === 'heading' || art.face === 'poster',
      spacing: art.face === 'plain' ? 0.02 : 0,
    },
  );
  const top = align === 'end' ? y - block.height : y;
  const fill = colour ?? (art.chance.happens(0.55) ? art.palette.ink : art.palette.accent);
  return {
    top,
    bottom: top + block.height,
    markup: `<g class="words" transform="translate(${(W - width) / 2} ${top})"><g transform="translate(2.500 3)" fill="${art.palette.land[2]}" opacity=".55">${block.markup}</g><g fill="${fill}">${block.markup}</g></g>`,
  };
}

/** The credits at the bottom of film posters. */
function credits(art, width = 340) {
  const { title, palette } = art;
  const makers = title.crews.map(({ crew, role_name }) => `${role_name} ${crew.name}`).join('   ');
  return `<g class="words" fill="${palette.ink}" opacity=".62">${label(makers.toUpperCase(), { x: W / 2, y: 566, size: 11, face: 'narrow', width })}${label(`${title.primary_language.name}  ·  ${title.release_year}`.toUpperCase(), { x: W / 2, y: 579, size: 10, face: 'narrow', spacing: 0.12 })}</g>`;
}

const LAYOUTS = {
  hero(art) {
    const words = lettering(art, { y: 552, height: 118 });
    return `${backdrop(art, { w: W, h: H, ground: 330 })}${person(art, 0, 200, 250, 1.62, art.chance.pick(['left', 'right']))}${fade(art, { w: W, h: H, from: 300 })}${words.markup}${credits(art)}`;
  },
  duo(art) {
    const words = lettering(art, { y: 552, height: 112 });
    // A train between two heads would look like a third one.
    return `${backdrop(art, { w: W, h: H, ground: 320, hasTrack: false })}${person(art, 0, 132, 208, 1.28, 'right')}${person(art, 1, 274, 286, 1.22, 'left')}${fade(art, { w: W, h: H, from: 310 })}${words.markup}${credits(art)}`;
  },
  ensemble(art) {
    const words = lettering(art, { y: 552, height: 104 });
    const places = [
      [200, 170, 1.02],
      [92, 256, 0.88],
      [308, 252, 0.88],
      [158, 330, 0.84],
      [254, 336, 0.84],
    ];
    return `${backdrop(art, { w: W, h: H, ground: 300 })}${places.map(([x, y, s], i) => person(art, i, x, y, s, x < 200 ? 'left' : 'right')).join('')}${fade(art, { w: W, h: H, from: 340 })}${words.markup}${credits(art)}`;
  },
  /** A small person in a large place. */
  lone(art) {
    const words = lettering(art, { y: 100, height: 150, align: 'start' });
    const figure = silhouette(art, 200, 508, 1.15);
    const shade = `<linearGradient id="${art.id}shade" x1="0" y1="0" x2="0" y2="1"><stop stop-color="${art.palette.land[2]}" stop-opacity=".8"/><stop offset=".7" stop-color="${art.palette.land[2]}" stop-opacity=".6"/><stop offset="1" stop-color="${art.palette.land[2]}" stop-opacity="0"/></linearGradient><rect width="${W}" height="${words.bottom / 0.7}" fill="url(#${art.id}shade)"/>`;
    return `${backdrop(art, { w: W, h: H, ground: 380 })}${shade}${figure}${fade(art, { w: W, h: H, from: 480, strength: 0.7 })}${words.markup}${credits(art)}`;
  },
  /** A double exposure: a face above, and a landscape from the shoulders down. */
  exposure(art) {
    const { id, palette } = art;
    const words = lettering(art, { y: 550, height: 108, colour: palette.ink });
    const who = person(art, 0, 200, 196, 1.62);
    // A street can't be seen from a distance.
    const scene = art.scene === SCENES.street ? SCENES.city : art.scene;
    const shape = who.replace(/filter="[^"]*"/, `filter="url(#${id}white)"`);
    return `<rect width="${W}" height="${H}" fill="${palette.sky[2]}"/><rect width="${W}" height="${H}" fill="${palette.sun}" opacity=".45"/><circle cx="200" cy="190" r="172" fill="${palette.sky[1]}" opacity=".5"/>${who}
<filter id="${id}white"><feColorMatrix values="0 0 0 0 1 0 0 0 0 1 0 0 0 0 1 0 0 0 1 0"/></filter><mask id="${id}mask">${shape}</mask>
<linearGradient id="${id}down" x1="0" y1="0" x2="0" y2="1"><stop offset=".54" stop-color="#000"/><stop offset=".64" stop-color="#fff"/></linearGradient><mask id="${id}low"><rect width="${W}" height="${H}" fill="url(#${id}down)"/></mask>
<g mask="url(#${id}low)"><g mask="url(#${id}mask)">${backdrop({ ...art, scene }, { w: W, h: H, u: 220, ground: 430 })}</g></g>${fade(art, { w: W, h: H, from: 400 })}${words.markup}${credits(art)}`;
  },
  /** So close that the face is cropped. */
  closeup(art) {
    const words = lettering(art, { y: 552, height: 124 });
    const left = art.chance.happens(0.5);
    return `${backdrop(art, { w: W, h: H, ground: 360 })}${person(art, 0, left ? 128 : 272, 272, 2.5, left ? 'right' : 'left')}${fade(art, { w: W, h: H, from: 320 })}${words.markup}${credits(art)}`;
  },
  /** An emblem and a frame, with a lot of space. */
  emblem(art) {
    const { palette, title } = art;
    const words = lettering(art, {
      y: 540,
      height: 136,
      width: 316,
      colour: palette.sky[0] === '#F3E7CF' ? palette.land[2] : palette.ink,
    });
    const [paper, drawing, detail] =
      palette.sky[0] === '#F3E7CF'
        ? [palette.sky[0], palette.sun, palette.land[2]]
        : [palette.land[1], palette.accent, palette.land[2]];
    return `<rect width="${W}" height="${H}" fill="${paper}"/><g class="sign"><circle cx="200" cy="214" r="158" fill="${palette.land[0]}" opacity=".45"/><circle cx="200" cy="214" r="126" fill="${palette.land[0]}" opacity=".6"/>
<g transform="translate(200 214) scale(1.280)">${emblemFor(title.short_synopsis)(drawing, detail)}</g></g><rect x="14" y="14" width="372" height="572" rx="14" fill="none" stroke="${drawing}" stroke-width="2.500"/>${words.markup.replace('opacity=".55"', 'opacity="0"')}<g transform="translate(0 -6)">${credits({ ...art, palette: { ...palette, ink: palette.sky[0] === '#F3E7CF' ? palette.land[2] : palette.ink } }, 316)}</g>`;
  },
};

const LAYOUTS_OF_KINDS = {
  movie: ['hero', 'duo', 'duo', 'lone', 'exposure', 'closeup', 'lone', 'emblem'],
  show: ['closeup', 'duo', 'hero', 'ensemble', 'exposure', 'ensemble', 'lone'],
  short_film: ['emblem', 'lone', 'emblem'],
  documentary: ['lone', 'exposure'],
};

export function posterOf(title) {
  if (title.content_type === 'sport') return fixture(title, W, H);
  const art = castingOf(title);
  const layout = art.chance.pick(LAYOUTS_OF_KINDS[title.content_type] ?? LAYOUTS_OF_KINDS.show);
  const wet = ['Thriller', 'Crime', 'Romance'].includes(art.genre) && art.chance.happens(0.3);
  return svg(
    W,
    H,
    `${tint(art)}${LAYOUTS[layout](art)}${wet ? rain({ w: W, h: H, chance: art.chance }) : ''}`,
  );
}

/**
 * Draws the same scene and cast as a wide picture without text. `shot` changes the camera angle. `left` is the width to
 * keep free of people on the left; the light of the scene moves away from it.
 */
export function wideOf(title, shot = 0, left = 0) {
  if (title.content_type === 'sport') return fixture(title, 800, 450);
  const art = castingOf(title);
  const [w, h] = [800, 450];
  const chance = chanceFor(`${title.name} shot ${shot}`);
  const wide = { ...art, chance, scene: shot ? SCENES[chance.pick(MOODS[art.genre].scenes)] : art.scene };
  const cast = art.cast.length ? chance.pick(shot ? [1, 2, 2, 3, 0] : [1, 2, 3]) : 0;
  const side = chance.pick([-1, 1]);
  const places = [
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
  ][cast];
  const first = shot % (art.cast.length || 1);
  const at = (x) => left + x * (1 - left / w);
  const crowd = places
    .map(([x, y, s], i) => person(wide, first + i, at(x), y, s, x < 400 ? 'left' : 'right'))
    .join('');
  // Heads or text would hide most of it.
  const hasTrack = cast < 3 && !left;
  const lone = cast ? '' : silhouette(wide, at(400 + side * 120), 400, 1.3);
  const place = backdrop(wide, { w, h, u: 420, ground: 250, hasTrack });
  return svg(w, h, `${tint(art)}<g transform="translate(${left * 0.4} 0)">${place}</g>${crowd}${lone}`);
}
