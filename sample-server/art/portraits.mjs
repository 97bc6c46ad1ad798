import { createRandom } from '../catalogue/random.mjs';

const SKIN_COLOURS = [
  ['#F0C49A', '#D89F74'],
  ['#E0A878', '#BF8355'],
  ['#C98A5B', '#A56A40'],
  ['#A86B42', '#844E2D'],
  ['#8A5433', '#683B21'],
];
const HAIR_COLOURS = ['#1A1216', '#23161A', '#2E1A16', '#3B2219'];
const GREY_HAIR_COLOURS = ['#8E8A90', '#B9B4B8', '#5F5A62'];
const CLOTHING_COLOURS = [
  '#C8324A',
  '#1F5F8B',
  '#E08E2B',
  '#2C7A5B',
  '#6B3FA0',
  '#22313F',
  '#D9C7A7',
  '#8C2F39',
  '#F2F0EA',
  '#145C66',
];

// All shapes are drawn clockwise. In a clip path, overlapping shapes with opposite directions would cut holes.
const FACE =
  'M-38-18C-38-52-20-66 0-66 20-66 38-52 38-18 40 12 34 36 19 52 8 63-8 63-19 52-34 36-40 12-38-18Z';
const SHOULDERS =
  'M-122 330C-124 178-116 116-64 94-40 85-22 80-19 68L19 68C22 80 40 85 64 94 116 116 124 178 122 330Z';
const SHOULDER_HIGHLIGHT = 'M-122 330C-124 178-116 116-64 94-107 118-115 182-113 330Z';
const EARS = '<ellipse cx="-38" cy="3" rx="5.500" ry="9"/><ellipse cx="38" cy="3" rx="5.500" ry="9"/>';

const HAIR_BEHIND = {
  long: 'M-48-12C-60-92 60-92 48-12 52 40 66 96 52 150L-54 150C-66 96-52 40-48-12Z',
  bob: 'M-48-12C-58-90 58-90 48-12 50 20 58 44 46 58L-46 58C-58 44-50 20-48-12Z',
  bun: 'M-20-74a22 20 0 1 1 40 0a22 20 0 1 1-40 0ZM-44-10C-50-84 50-84 44-10L38 12-38 12Z',
  braid: 'M-46-12C-54-88 54-88 46-12 46 16 42 34 28 46L-28 46C-42 34-46 16-46-12Z',
};
const HAIR_FRONT = {
  parted: 'M0-70C-34-72-50-42-44 14-38-14-28-36-2-52 26-38 38-14 44 14 50-42 34-72 0-70Z',
  swept: 'M-30-58C-8-84 52-72 44 14 40-16 30-34 4-42-16-38-36-24-44 10-50-26-46-50-30-58Z',
  fringe: 'M-44 10C-56-100 56-100 44 10L38-20C24-30-22-32-38-20Z',
  short: 'M-40-6C-50-58-24-84 6-80 36-78 48-50 40-6L36-26C28-44 12-42-6-46-22-48-32-38-36-24Z',
  quiff:
    'M-40-4C-44-40-40-58-30-64-26-86 28-96 42-62 46-44 44-22 40-4L36-28C26-48 6-42-14-52-26-46-34-36-36-24Z',
  receding: 'M-40 4C-50-28-46-56-22-58-36-46-34-28-36-16ZM40 4C50-28 46-56 22-58 36-46 34-28 36-16Z',
};
const BEARD =
  'M39-2C40 26 32 50 18 62 6 71-6 71-18 62-32 50-40 26-39-2-34 12-28 20-16 21-8 17 8 17 16 21 28 20 34 12 39-2Z';
const MOUSTACHE = 'M-19 31C-14 20-5 19 0 22 5 19 14 20 19 31 10 28 5 28 0 27-5 28-10 28-19 31Z';

const drawCurls = (colour) => {
  const centres = [-40, -30, -16, 0, 16, 30, 40].map((x, index) => [
    x,
    -30 - Math.sqrt(Math.max(0, 1700 - x * x)) * 0.95 + (index % 2) * 4,
  ]);
  return centres.map(([x, y]) => `<circle cx="${x}" cy="${y}" r="17" fill="${colour}"/>`).join('');
};

const drawTurban = (colour) =>
  `<path d="M-48-22C-60-86-30-108 2-108 36-108 60-84 48-22 30-44 14-56 0-66-14-56-30-44-48-22Z" fill="${colour}"/>` +
  `<path d="M-48-26C-30-58 8-84 40-90M-50-42C-30-74 0-94 24-102M48-26C34-50 18-64 0-72" fill="none" stroke="#000" stroke-width="3" opacity=".5"/>`;

const drawBraid = (colour) =>
  Array.from(
    { length: 7 },
    (_, i) =>
      `<ellipse cx="${46 + i * 1.5}" cy="${40 + i * 17}" rx="${12 - i * 0.7}" ry="11" fill="${colour}"/>`,
  ).join('');

/**
 * Returns a person's looks. They depend on the name, so that users recognise the person in every picture.
 * @param {{ name: string, isWoman: boolean, age?: number }} person
 */
export function getLooks({ name, isWoman, age = 35 }) {
  const random = createRandom(`looks of ${name}`);
  const [skin, shade] = random.pick(SKIN_COLOURS);
  const hair = age > 54 ? random.pick(GREY_HAIR_COLOURS) : random.pick(HAIR_COLOURS);
  const cloth = random.pick(CLOTHING_COLOURS);
  const looks = {
    isWoman,
    skin,
    shade,
    hair,
    cloth,
    trim: random.pick(CLOTHING_COLOURS),
    turn: random.integer(-5, 5),
  };
  if (isWoman) {
    return {
      ...looks,
      hairBehind: random.pick(['long', 'long', 'bob', 'bun', 'braid']),
      hairFront: random.pick(['parted', 'parted', 'swept', 'fringe']),
      veil: random.boolean(0.16),
      bindi: random.boolean(0.4),
      glasses: random.boolean(0.15),
      dress: random.pick(['sari', 'round', 'shirt']),
    };
  }
  return {
    ...looks,
    hairFront: random.pick(
      age > 50 ? ['receding', 'short', 'curls'] : ['short', 'quiff', 'curls', 'short', 'swept'],
    ),
    turban: random.boolean(0.12),
    beard: random.pick(['', '', 'moustache', 'full', 'full', 'stubble']),
    glasses: random.boolean(0.2),
    dress: random.pick(['kurta', 'shirt', 'jacket', 'round']),
  };
}

const CLOTHES_RENDERERS = {
  sari: ({ trim }) =>
    `<path d="M-78 96C-30 150 40 220 130 252L130 350-130 350-130 96Z" fill="${trim}" stroke="#F2C14E" stroke-width="6"/>`,
  round: ({ skin }) => `<path d="M-30 94C-22 122 22 122 30 94L19 78-19 78Z" fill="${skin}"/>`,
  shirt: ({ skin }) =>
    `<path d="M-19 80L0 128 19 80Z" fill="${skin}"/><path d="M-22 84L-36 104-8 134 0 126ZM22 84L36 104 8 134 0 126Z" fill="#fff" opacity=".28"/>`,
  kurta: () =>
    `<path d="M-22 88C-14 102 14 102 22 88L20 78-20 78Z" fill="#fff" opacity=".3"/><path d="M0 98V190" stroke="#000" stroke-width="3" opacity=".3"/>` +
    `<path d="M0 116v2M0 138v2M0 160v2" stroke="#F2C14E" stroke-width="6" stroke-linecap="round"/>`,
  jacket: ({ trim }) =>
    `<path d="M-19 80L0 190 19 80Z" fill="${trim}"/><path d="M-24 90L-50 110-30 130-38 140 0 230 0 190ZM24 90L50 110 30 130 38 140 0 230 0 190Z" fill="#000" opacity=".28"/>`,
};

function drawFace(looks) {
  const { turn, shade, hair, isWoman } = looks;
  const lip = isWoman ? '#B4394A' : '#9A5140';
  const drawEye = (x) =>
    `<path d="M${x - 8}-3Q${x}-10 ${x + 8}-3Q${x}2 ${x - 8}-3Z" fill="#F7EFE8"/><circle cx="${x + turn * 0.25}" cy="-4" r="3.7" fill="#1C1013"/>` +
    `<path d="M${x - 9}-3Q${x}-11.500 ${x + 9}-3.500" fill="none" stroke="#1C1013" stroke-width="${isWoman ? 2.6 : 1.8}" stroke-linecap="round"/>`;
  const drawBrow = (x, lift) =>
    `<path d="M${x - 10} ${-15 - lift}Q${x}-${isWoman ? 22 : 20} ${x + 10} ${-15 + lift}" fill="none" stroke="${hair}" stroke-width="${isWoman ? 2.8 : 4.2}" stroke-linecap="round"/>`;
  return `<g transform="translate(${turn} 0)">${drawEye(-16)}${drawEye(16)}${drawBrow(-16, -1)}${drawBrow(16, 1)}
<path d="M3-8C5 4 9 12 8 16 5 20-2 20-5 17" fill="none" stroke="${shade}" stroke-width="3" stroke-linecap="round"/>
<path d="M-11 33Q-5 29 0 31 5 29 11 33 5 41 0 41-5 41-11 33Z" fill="${lip}"/><path d="M-11 33Q0 36 11 33" fill="none" stroke="#000" stroke-width="1" opacity=".35"/>
${looks.bindi ? '<circle cx="0" cy="-23" r="2.800" fill="#C8102E"/>' : ''}
${looks.glasses ? `<g fill="#fff" fill-opacity=".12" stroke="#15101A" stroke-width="2.600"><rect x="-29" y="-14" width="25" height="20" rx="8"/><rect x="4" y="-14" width="25" height="20" rx="8"/><path d="M-4-6H4" /></g>` : ''}</g>`;
}

/**
 * Draws the head and shoulders of a person. 0, 0 is between the eyes. The face is 80 wide, and the shoulders 240.
 * `light` and `dark` tint the two sides, and the light comes from `lightSide`. `id` is a prefix for the clip path's ID.
 */
export function drawBust(
  looks,
  { id, light = '#FFD9A0', dark = '#1B0F2E', lightSide = 'left', shadeOpacity = 0.5 },
) {
  const { skin, shade, hair, cloth } = looks;
  const scaleX = lightSide === 'left' ? 1 : -1;
  const behind = looks.veil ? '' : (HAIR_BEHIND[looks.hairBehind] ?? '');
  const veil = looks.veil
    ? `<path d="M-58 0C-70-104 70-104 58 0 62 60 96 110 118 190L122 330-122 330-118 190C-96 110-62 60-58 0Z" fill="${looks.trim}"/>`
    : '';
  const front = looks.turban
    ? drawTurban(looks.trim)
    : looks.hairFront === 'curls'
      ? drawCurls(hair)
      : `<path d="${HAIR_FRONT[looks.hairFront]}" fill="${hair}"/>`;
  const beardStyles = {
    full: `<path d="${BEARD}" fill="${hair}"/>`,
    stubble: `<path d="${BEARD}" fill="${HAIR_COLOURS[0]}" opacity=".28" clip-path="url(#${id}c)"/>`,
    moustache: `<path d="${MOUSTACHE}" fill="${hair}"/>`,
  };
  return `<clipPath id="${id}c"><path d="${FACE}"/>${EARS}${looks.beard === 'full' ? beardStyles.full : ''}<path d="${SHOULDERS}"/><rect x="-19" y="30" width="38" height="70"/></clipPath>
${veil}<path d="${behind}" fill="${hair}"/>
<path d="${SHOULDERS}" fill="${cloth}"/><g clip-path="url(#${id}c)"><g transform="translate(0 -12)">${CLOTHES_RENDERERS[looks.dress](looks)}</g></g>
<path d="M-19 34H19V84C12 104-12 104-19 84Z" fill="${skin}"/><path d="M-19 50C-8 66 8 66 19 50V62C8 80-8 80-19 66Z" fill="${shade}"/>
<g fill="${skin}">${EARS}<path d="${FACE}"/></g>${beardStyles[looks.beard] ?? ''}${drawFace(looks)}
<g clip-path="url(#${id}c)"><path transform="scale(${scaleX} 1)" d="M10-90C4-40 16-10 6 14 10 40 0 60 14 90 10 140 30 200 20 340L160 340 160-90Z" fill="${dark}" opacity="${shadeOpacity}"/>
<path d="${SHOULDER_HIGHLIGHT}" fill="${light}" opacity=".55" transform="scale(${scaleX} 1)"/></g>
${front}${looks.hairBehind === 'braid' && !looks.veil ? drawBraid(hair) : ''}`;
}
