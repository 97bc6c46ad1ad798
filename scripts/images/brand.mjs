// Our logo (a play button with a stream running through it), the launcher icons, and the logos of publishers.
import { box, circle, image, palette, linear, linearBetween, mask, path, place, stroke } from './brush.mjs';

const TRIANGLE = 'M27 21 L80 50 L27 79 Z';
const STREAM = 'M4 67C24 45 38 40 50 50S74 58 100 30';
const REVERSED_STREAM = 'L100 30C74 58 62 60 50 50S24 45 4 67L-20 90';

const createHalfMask = (outerEdge) =>
  mask(path(`${outerEdge}${REVERSED_STREAM}Z`, '#fff') + path(STREAM, 'none', stroke('#000', 8)));
const upperHalfMask = createHalfMask('M-20 -20H120V12');
const lowerHalfMask = createHalfMask('M-20 130H120V12');

/** Our logo without the name, 100 × 100. */
export function logoMark({ top = ['#FF7A9E', palette.rose], bottom = [palette.green, '#00B98B'] } = {}) {
  const half = (colors, halfMask) => {
    const color = linearBetween(colors, [20, 10, 80, 90]);
    return `<g mask="${halfMask}">${path(TRIANGLE, color, stroke(color, 22))}</g>`;
  };
  return half(top, upperHalfMask) + half(bottom, lowerHalfMask);
}

export const monochromeLogoMark = (color) => logoMark({ top: [color, color], bottom: [color, color] });

export const text = (content, x, y, size, color, attributes = '') =>
  `<text x="${x}" y="${y}" font-family="Montserrat" font-weight="800" font-size="${size}" text-rendering="geometricPrecision" fill="${color}" ${attributes}>${content}</text>`;

/** Our logo with the name, 150 × 27. */
const wordmark =
  place(9, 0, logoMark(), { scale: 0.27 }) +
  text('strimzo', 41, 20.6, 22.5, palette.white, 'letter-spacing="-0.4"');

/** A publisher's logo: a symbol on a tile, 38 × 38. */
const emblem = (colors, symbol) => image(38, 38, box(0, 0, 38, 38, 9, linear(colors, 60)) + symbol);
const line = (d, color = palette.white, width = 3) => path(d, 'none', stroke(color, width));

export const brandImages = {
  logo: image(150, 27, wordmark),
  homeLogo: image(30, 30, place(0, 0, logoMark(), { scale: 0.3 })),

  KolvarExpressNew: emblem(
    ['#EAF0FF', '#BCD0FF'],
    line('M13 10V28 M25 10L13.5 19L25 28', '#2346C9') + line('M28 19h3.5', '#6D93FF', 2.4),
  ),
  Masalareel: emblem(
    ['#FFA53D', '#F0552B'],
    circle(19, 19, 10.5, palette.white) +
      [0, 72, 144, 216, 288]
        .map((rotation) => place(19, 19, circle(0, -6, 2.3, '#F27A30'), { rotation }))
        .join('') +
      circle(19, 19, 1.6, '#F27A30'),
  ),
  Dailyquill: emblem(
    ['#1FC9B4', '#0B7F8C'],
    path('M27.5 8.5C17 10 11.5 17 12 25.5C20.5 25.5 27 19.5 27.5 8.5Z', palette.white) +
      line('M9.5 29.5L20 17.5', '#0B7F8C', 2),
  ),
  ScreenAlmanac: emblem(
    ['#B566FF', '#6425C9'],
    box(9, 10, 20, 18, 3.5, palette.white) +
      box(9, 10, 20, 5.5, 2.5, '#D9B8FF') +
      path('M17 18.2L23.2 21.7L17 25.2Z', '#7A35DB', stroke('#7A35DB', 1.2)),
  ),

  strimzayRating: image(
    22,
    22,
    circle(11, 11, 11, linear([palette.plum, palette.dusk])) + place(3, 3, logoMark(), { scale: 0.16 }),
  ),
};

const nightGradient = linear(['#2B1160', palette.night], 65);

/** Images that the phone or browser shows outside the app, such as launcher icons. The build tools require PNG. */
export const launcherImages = {
  icon: image(
    1024,
    1024,
    box(0, 0, 1024, 1024, 0, palette.dusk) +
      circle(512, 512, 452, '#28105A') +
      circle(512, 512, 330, '#341878') +
      place(192, 192, logoMark(), { scale: 6.4 }),
    { scale: 1 },
  ),
  // Android only shows the middle two thirds, cropped to the shape of its launcher icons.
  'adaptive-icon': image(1024, 1024, place(262, 262, logoMark(), { scale: 5 }), { scale: 1 }),
  'adaptive-icon-monochrome': image(
    1024,
    1024,
    place(262, 262, monochromeLogoMark(palette.white), { scale: 5 }),
    {
      scale: 1,
    },
  ),
  // Android ignores the colours of this icon.
  'notification-icon': image(96, 96, place(-6, -5, monochromeLogoMark(palette.white), { scale: 1.06 }), {
    scale: 1,
  }),
  'launch-screen': image(512, 512, place(56, 56, logoMark(), { scale: 4 }), { scale: 1 }),
  favicon: image(96, 96, box(0, 0, 96, 96, 22, nightGradient) + place(14, 14, logoMark(), { scale: 0.68 }), {
    scale: 1,
  }),
};
