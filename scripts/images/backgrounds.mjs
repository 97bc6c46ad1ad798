import { blur, box, circle, glow, image, palette, linear, mask, path, place, stroke } from './brush.mjs';
import { logoMark, monochromeLogoMark, text } from './brand.mjs';
import { POSTER_GRADIENTS, confetti, popcornBox, poster } from './props.mjs';

/** Five large, dim waves, one below the other. */
const waveLines = (width, { y, strength, waveHeight }) =>
  [0, 1, 2, 3, 4]
    .map((index) => {
      const top = y + index * waveHeight * 0.32;
      const color = linear(
        [
          ['#FC4678', strength, 0],
          ['#7A3FF2', strength * 0.9, 0.5],
          ['#03F87E', strength * 0.45, 1],
        ],
        0,
      );
      return path(
        `M-20 ${top + waveHeight}C${width * 0.25} ${top - waveHeight * 0.6} ${width * 0.4} ${top + waveHeight * 1.3} ${width * 0.62} ${top + waveHeight * 0.4}S${width * 0.9} ${top - waveHeight * 0.5} ${width + 20} ${top}`,
        'none',
        `stroke="${color}" stroke-width="${1.1 + (index === 2 ? 0.7 : 0)}"`,
      );
    })
    .join('');

// Soft light doesn't need a high resolution, but compression would cause visible rings in it.
const pageBackground = (width, height, body) =>
  image(width, height, box(0, 0, width, height, 0, palette.night) + body, { scale: 1, quality: 1 });

const fadeOut = (width, height, fadeStart = 0.35) =>
  mask(
    box(
      0,
      0,
      width,
      height,
      0,
      linear([
        ['#fff', 1, 0],
        ['#fff', 1, fadeStart],
        ['#fff', 0, 1],
      ]),
    ),
  );

const cardBackground = (width, height, [startColor, endColor], body = '') =>
  image(width, height, box(0, 0, width, height, 0, linear([startColor, endColor], 15)) + body, { scale: 2 });

/** Artwork to show over a plan's background colour: light on one side, and a fan of posters on the other. */
const planArt = (posters) =>
  image(
    330,
    170,
    glow(40, 0, 200, '#FFFFFF', 0.22) +
      glow(330, 170, 190, '#100721', 0.4) +
      `<g opacity="0.42">${posters
        .map(([shade, motif], index) =>
          place(
            [236, 276, 318][index],
            [92, 74, 100][index],
            `<g transform="rotate(${[-12, 2, 14][index]})">${poster(78, 116, POSTER_GRADIENTS[shade], motif)}</g>`,
          ),
        )
        .join('')}</g>`,
    { scale: 2, quality: 0.7 },
  );

export const backgroundImages = {
  app_bg_image: pageBackground(
    375,
    812,
    glow(60, 20, 330, '#5A25C4', 0.42) +
      glow(350, 130, 240, '#B02A78', 0.2) +
      glow(330, 800, 300, '#3B1A8A', 0.32),
  ),
  home_bg_splashScreen: image(
    375,
    812,
    box(0, 0, 375, 812, 0, palette.night) +
      glow(188, 300, 360, '#5A25C4', 0.5) +
      glow(40, 700, 300, '#B02A78', 0.28) +
      glow(360, 560, 260, '#0E7C6B', 0.2) +
      waveLines(375, { y: 400, strength: 0.5, waveHeight: 90 }),
    { scale: 2, format: 'jpeg', quality: 0.98 },
  ),
  onboardTopBackgroundImage: image(
    375,
    245,
    `<g mask="${fadeOut(375, 245, 0.2)}">${glow(50, 10, 260, '#6C2FE0', 0.6) + glow(340, 20, 220, '#C92F72', 0.38) + waveLines(375, { y: 40, strength: 0.34, waveHeight: 56 })}</g>`,
    { scale: 2, quality: 0.97 },
  ),
  actor_bg: cardBackground(
    345,
    162,
    ['#2A1458', '#160A30'],
    glow(300, 20, 170, '#7A3FF2', 0.45) + glow(20, 150, 130, '#C92F72', 0.22),
  ),
  group23076: cardBackground(
    349,
    95,
    ['#3A1C7E', '#24104F'],
    glow(40, 0, 150, '#8B4BFF', 0.4) +
      glow(330, 95, 130, '#03F87E', 0.18) +
      waveLines(349, { y: 30, strength: 0.28, waveHeight: 34 }),
  ),
  upgradeBG: cardBackground(
    349,
    90,
    [
      ['#4A2496', 0.9],
      ['#261748', 0.2],
    ],
    glow(330, 10, 140, '#FC4678', 0.26) + waveLines(349, { y: 26, strength: 0.2, waveHeight: 32 }),
  ),
  planArt1: planArt([
    ['dawn', 'sun'],
    ['rose', 'heart'],
    ['night', 'city'],
  ]),
  planArt2: planArt([
    ['rose', 'mask'],
    ['night', 'planet'],
    ['dawn', 'hills'],
  ]),
  planArt3: planArt([
    ['sea', 'sun'],
    ['violet', 'planet'],
    ['night', 'hills'],
  ]),
  planArt4: planArt([
    ['leaf', 'hills'],
    ['sea', 'city'],
    ['dawn', 'sun'],
  ]),
  planArt5: planArt([
    ['violet', 'mask'],
    ['night', 'city'],
    ['rose', 'planet'],
  ]),
  bgmysubs2x: cardBackground(
    345,
    200,
    ['#3C1B86', '#180B36'],
    glow(290, 30, 190, '#8B4BFF', 0.45) +
      glow(30, 200, 170, '#FC4678', 0.25) +
      waveLines(345, { y: 90, strength: 0.26, waveHeight: 50 }),
  ),
  plansPageBackground: pageBackground(
    375,
    812,
    `<g opacity="0.5" filter="${blur(1.2)}"><g mask="${fadeOut(375, 420, 0.1)}">` +
      [
        [38, 70, 'rose', 'hills'],
        [138, 40, 'night', 'planet'],
        [238, 70, 'sea', 'sun'],
        [338, 40, 'dawn', 'city'],
        [38, 216, 'violet', 'mask'],
        [138, 186, 'dawn', 'sun'],
        [238, 216, 'leaf', 'hills'],
        [338, 186, 'rose', 'heart'],
      ]
        .map(([x, y, shade, motif]) => place(x, y, poster(90, 134, POSTER_GRADIENTS[shade], motif)))
        .join('') +
      `</g></g>${box(
        0,
        0,
        375,
        420,
        0,
        linear([
          ['#100721', 0.45],
          ['#100721', 0.8],
        ]),
      )}` +
      glow(188, 330, 300, '#6C2FE0', 0.42) +
      glow(60, 740, 260, '#B02A78', 0.2),
  ),

  default_poster_image: image(
    120,
    120,
    circle(60, 60, 44, '#2B1260') +
      circle(60, 60, 43, 'none', stroke('#5A3AA0', 1.5, 'opacity="0.7"')) +
      place(32, 32, monochromeLogoMark('#7B5BC4'), { scale: 0.56 }),
  ),

  congratsBg: image(220, 48, confetti(220, 48, 42)),

  /** For sharing the plans page. It's a PNG, because the apps that receive it may not accept WebP. */
  subscriptionsShare: image(
    748,
    234,
    box(0, 0, 748, 234, 0, linear(['#3C1B86', palette.night], 20)) +
      glow(620, 60, 330, '#8B4BFF', 0.55) +
      glow(80, 240, 260, '#FC4678', 0.35) +
      waveLines(748, { y: 70, strength: 0.4, waveHeight: 80 }) +
      place(44, 40, logoMark(), { scale: 0.46 }) +
      text('strimzo', 98, 75, 36, palette.white, 'letter-spacing="-0.6"') +
      text('Watch more.', 48, 140, 44, palette.white, 'letter-spacing="-1"') +
      text('Pay less.', 48, 190, 44, palette.green, 'letter-spacing="-1"') +
      place(500, 126, poster(104, 154, POSTER_GRADIENTS.sea, 'sun'), { rotation: -9 }) +
      place(664, 126, poster(104, 154, POSTER_GRADIENTS.dawn, 'city'), { rotation: 9 }) +
      place(582, 132, popcornBox(), { scale: 1.32 }),
    { scale: 1, format: 'png' },
  ),
};
