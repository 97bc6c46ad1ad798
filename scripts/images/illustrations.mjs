// Illustrations for introduction slides, empty pages, success messages and plans.
import {
  blur,
  box,
  circle,
  clip,
  glow,
  image,
  palette,
  linear,
  path,
  place,
  shadow,
  stroke,
} from './brush.mjs';
import { logoMark, text } from './brand.mjs';
import { glyph } from './icons.mjs';
import {
  POSTER_GRADIENTS,
  badge,
  heart,
  phone,
  playButton,
  popcorn,
  popcornBox,
  poster,
  sparkle,
  backdrop,
  television,
} from './props.mjs';

const PINK = linear(['#FF6C93', palette.rose], 60);
const GREEN = linear(['#4BFFAA', '#00C98A'], 60);
/** For icons on a `GREEN` background. */
const DARK_GREEN = '#0A3B2B';
const VIOLET = linear(['#A06BFF', '#5A25C4'], 60);
const PANEL_GRADIENT = linear(['#3A2378', '#24134F'], 70);

/** A `glyph` centred on the origin. */
const centeredGlyph = (name, color, size, options) =>
  place(-size / 2, -size / 2, glyph(name, color, options), { scale: size / 24 });

const slide = (body) => image(320, 320, body);

const bar = (x, y, width, { color = '#fff', opacity = 0.8, height = 5 } = {}) =>
  box(x, y, width, height, height / 2, color, `opacity="${opacity}"`);

const panel = (x, y, width, height, body) =>
  box(x, y + 6, width, height, 14, '#05010d', `opacity="0.45" filter="${blur(7)}"`) +
  box(x, y, width, height, 14, PANEL_GRADIENT) +
  box(x + 0.5, y + 0.5, width - 1, height - 1, 13.5, 'none', 'stroke="#fff" stroke-opacity="0.14"') +
  place(x, y, body);

const magnifier = (r) =>
  path(`M${r * 0.75} ${r * 0.75}L${r * 1.55} ${r * 1.55}`, 'none', stroke('#2B1657', r * 0.5)) +
  path(`M${r * 0.75} ${r * 0.75}L${r * 1.55} ${r * 1.55}`, 'none', stroke(PINK, r * 0.34)) +
  circle(0, 0, r, '#fff', 'fill-opacity="0.16"') +
  circle(0, 0, r, 'none', stroke(palette.white, r * 0.2)) +
  path(
    `M${-r * 0.55} ${-r * 0.2}Q${-r * 0.45} ${-r * 0.55} ${-r * 0.1} ${-r * 0.6}`,
    'none',
    stroke('#fff', r * 0.12, 'opacity="0.8"'),
  );

const RESULT_ROWS = [
  ['rose', 'hills', [palette.green, '#3DA5FF']],
  ['sea', 'planet', [palette.butter, palette.pink, '#9B6BFF']],
  ['dawn', 'city', ['#3DA5FF', palette.green]],
];

const searchSlide = slide(
  place(
    142,
    160,
    phone(
      164,
      290,
      box(-66, -118, 132, 26, 13, '#fff', 'opacity="0.14"') +
        place(-52, -105, centeredGlyph('search', palette.lilac, 13)) +
        bar(-40, -107.5, 58, { color: palette.lilac, opacity: 0.7 }) +
        RESULT_ROWS.map(([shade, motif, serviceColors], row) =>
          place(
            -66,
            -78 + row * 70,
            box(0, 0, 132, 62, 9, '#fff', 'opacity="0.07"') +
              place(24, 31, poster(34, 50, POSTER_GRADIENTS[shade], motif)) +
              bar(50, 14, 62) +
              bar(50, 25, 42, { opacity: 0.35, height: 4 }) +
              serviceColors.map((color, index) => box(50 + index * 19, 38, 15, 15, 4, color)).join(''),
          ),
        ).join(''),
    ),
    { rotation: -5 },
  ) +
    place(242, 190, magnifier(36)) +
    sparkle(272, 74, 11, palette.green) +
    sparkle(40, 60, 7, palette.white, 0.8),
);

const recommendationsSlide = slide(
  shadow(160, 290, 120, 14) +
    place(88, 168, poster(118, 176, POSTER_GRADIENTS.night, 'planet'), { rotation: -13 }) +
    place(232, 168, poster(118, 176, POSTER_GRADIENTS.dawn, 'sun'), { rotation: 13 }) +
    place(160, 156, poster(140, 210, POSTER_GRADIENTS.rose, 'hills')) +
    badge(222, 64, 27, GREEN, heart(0, 1, 12.5, DARK_GREEN)) +
    badge(98, 256, 21, VIOLET, centeredGlyph('sparkles', '#fff', 22, { fill: 0.4 })) +
    sparkle(42, 56, 10, palette.butter) +
    sparkle(286, 272, 8, palette.pink) +
    sparkle(276, 36, 6, palette.white, 0.8),
);

const stars = (rating, size) =>
  [0, 1, 2, 3, 4]
    .map((index) =>
      place(index * (size + 3), 0, glyph('star', index < rating ? palette.butter : '#6A5E81', { fill: 1 }), {
        scale: size / 24,
      }),
    )
    .join('');

const reviewsSlide = slide(
  place(130, 152, poster(168, 246, POSTER_GRADIENTS.violet, 'city'), { rotation: -4 }) +
    playButton(128, 132, 30) +
    panel(160, 176, 138, 58, place(14, 12, stars(4, 16)) + bar(14, 38, 96, { opacity: 0.6 })) +
    panel(
      176,
      62,
      112,
      50,
      circle(24, 25, 13, GREEN) +
        place(24, 25, centeredGlyph('thumbs-up', DARK_GREEN, 15, { weight: 2.4 })) +
        bar(46, 16, 50) +
        bar(46, 28, 34, { opacity: 0.35, height: 4 }),
    ) +
    panel(
      28,
      240,
      124,
      50,
      circle(24, 25, 13, PINK) +
        place(24, 25, centeredGlyph('users-round', '#fff', 15)) +
        bar(46, 16, 60) +
        bar(46, 28, 40, { opacity: 0.35, height: 4 }),
    ) +
    sparkle(24, 30, 9, palette.green) +
    sparkle(292, 280, 7, palette.white, 0.7),
);

const trendingSlide = slide(
  [
    [64, 108, 'sea', 'sun'],
    [160, 90, 'rose', 'heart'],
    [256, 108, 'night', 'city'],
    [64, 238, 'dawn', 'hills'],
    [160, 220, 'leaf', 'planet'],
    [256, 238, 'violet', 'mask'],
  ]
    .map(([x, y, shade, motif]) => place(x, y, poster(84, 120, POSTER_GRADIENTS[shade], motif)))
    .join('') +
    badge(206, 152, 30, PINK, centeredGlyph('trending-up', '#fff', 34, { weight: 2.6 })) +
    badge(34, 44, 17, GREEN, centeredGlyph('flame', DARK_GREEN, 19, { weight: 2.3 })) +
    sparkle(292, 30, 9, palette.butter) +
    sparkle(112, 304, 7, palette.white, 0.8),
);

const bell = path(
  'M0 -62C-34 -62 -46 -36 -46 -10C-46 18 -56 26 -62 36Q-64 44 -54 44H54Q64 44 62 36C56 26 46 18 46 -10C46 -36 34 -62 0 -62Z',
  linear(['#FFE08F', '#FF9C4A'], 60),
);

const reminderSlide = slide(
  panel(
    48,
    66,
    168,
    176,
    box(0, 0, 168, 42, 14, PINK) +
      box(0, 26, 168, 16, 0, palette.rose) +
      [38, 130].map((x) => box(x - 4, -10, 8, 24, 4, palette.lilac)).join('') +
      [...Array(15).keys()]
        .map((day) =>
          box(
            16 + (day % 5) * 28.4,
            56 + Math.floor(day / 5) * 36,
            22,
            26,
            6,
            [3, 7, 11].includes(day) ? GREEN : '#fff',
            [3, 7, 11].includes(day) ? '' : 'opacity="0.12"',
          ),
        )
        .join(''),
  ) +
    place(
      222,
      196,
      circle(0, 50, 15, '#E57A2E') +
        bell +
        circle(0, -64, 8, '#FFE08F') +
        path('M-28 -16Q-28 -42 -8 -47', 'none', stroke('#fff', 7, 'opacity="0.55"')),
      { rotation: 12, scale: 0.98 },
    ) +
    badge(272, 128, 20, PINK, text('3', 0, 8, 22, '#fff', 'text-anchor="middle"')) +
    sparkle(44, 40, 9, palette.green) +
    sparkle(64, 284, 8, palette.butter) +
    sparkle(262, 54, 7, palette.white, 0.8),
);

const roundImage = (size, body, color) => image(size, size, backdrop(size, color) + body);

const signalWaves = [14, 28, 42]
  .map((r) =>
    path(
      `M${-r * 0.8} ${-r * 0.62}A${r} ${r} 0 0 1 ${r * 0.8} ${-r * 0.62}`,
      'none',
      stroke(palette.lilac, 7.5),
    ),
  )
  .join('');

const avatar = (size, [backgroundColors, shirtColors], hair) =>
  image(
    size,
    size,
    circle(50, 50, 50, linear(backgroundColors, 70)) +
      `<g clip-path="${clip(circle(50, 50, 50, '#fff'))}">${path('M14 104C14 76 32 66 50 66S86 76 86 104Z', linear(shirtColors, 70))}${box(43, 54, 14, 18, 7, '#E9A57C')}${circle(50, 42, 18.5, '#FFC9A1')}${hair}</g>`,
    { viewBox: [0, 0, 100, 100] },
  );

const ticket = (width, height) =>
  path(
    `M${-width / 2 + 6} ${-height / 2}H${width / 2 - 6}Q${width / 2} ${-height / 2} ${width / 2} ${-height / 2 + 6}V-7A7 7 0 0 0 ${width / 2} 7V${height / 2 - 6}Q${width / 2} ${height / 2} ${width / 2 - 6} ${height / 2}H${-width / 2 + 6}Q${-width / 2} ${height / 2} ${-width / 2} ${height / 2 - 6}V7A7 7 0 0 0 ${-width / 2} -7V${-height / 2 + 6}Q${-width / 2} ${-height / 2} ${-width / 2 + 6} ${-height / 2}Z`,
    PINK,
  );

const slogan = (size, gap, x = 0, attributes = '') =>
  text('WATCH MORE', x, size, size, palette.white, attributes) +
  text('PAY LESS', x, size * 2 + gap, size, GREEN, attributes);

const reelFrames = [...Array(24).keys()]
  .map((index) => {
    const color = linear([['#A06BFF', '#FC4678', '#03F87E'][index % 3], '#2E1E65'], 90);
    return place(97, 97, box(-6.5, -82, 13, 19, 3.5, color, 'opacity="0.75"'), { rotation: index * 15 });
  })
  .join('');

export const illustrations = {
  app_intro1: searchSlide,
  app_intro2: recommendationsSlide,
  app_intro3: reviewsSlide,
  app_intro4: trendingSlide,
  app_intro5: reminderSlide,

  vazuri_box_Image: roundImage(
    178,
    shadow(92, 152, 48, 8) +
      place(90, 98, popcornBox(), { rotation: 9, scale: 0.86 }) +
      popcorn(34, 74, 8, 30) +
      popcorn(146, 54, 7, 80) +
      popcorn(42, 132, 9, 10) +
      popcorn(140, 134, 7, 60),
  ),
  NoSignal_Image: roundImage(
    178,
    shadow(89, 142, 46, 7) +
      place(89, 108, signalWaves + circle(0, 6, 8, palette.lilac)) +
      path('M46 132L132 46', 'none', stroke('#241052', 17)) +
      path('M46 132L132 46', 'none', stroke(PINK, 8)) +
      sparkle(38, 66, 6, palette.green) +
      sparkle(142, 112, 5, palette.white, 0.7),
    '#B02A78',
  ),
  mobilePopup_Image: roundImage(
    178,
    place(
      82,
      92,
      phone(
        72,
        124,
        [-38, -12, 14]
          .map(
            (y) =>
              box(-26, y, 52, 20, 5, '#fff', 'opacity="0.1"') +
              box(-22, y + 4, 12, 12, 3, '#fff', 'opacity="0.18"') +
              bar(-6, y + 8, 26, { opacity: 0.25, height: 4 }),
          )
          .join(''),
      ),
      { rotation: -6 },
    ) +
      place(114, 104, magnifier(23)) +
      text('?', 114, 114, 29, palette.white, 'text-anchor="middle"') +
      sparkle(30, 58, 6, palette.green) +
      sparkle(142, 58, 5, palette.butter),
  ),
  tv_icon: roundImage(
    178,
    shadow(89, 142, 56, 7) +
      place(
        84,
        86,
        television(
          112,
          70,
          glow(0, 0, 60, palette.violet, 0.6) + place(-21, -21, logoMark(), { scale: 0.42 }),
        ),
      ) +
      place(
        134,
        108,
        phone(
          32,
          56,
          box(-10, -12, 20, 20, 4, GREEN) +
            place(0, -2, centeredGlyph('check', DARK_GREEN, 14, { weight: 3.4 })),
        ),
      ) +
      sparkle(40, 36, 6, palette.butter),
  ),
  wl_icon: roundImage(
    176,
    place(62, 88, poster(58, 86, POSTER_GRADIENTS.night, 'planet'), { rotation: -12 }) +
      place(114, 88, poster(58, 86, POSTER_GRADIENTS.dawn, 'sun'), { rotation: 12 }) +
      place(88, 86, poster(66, 98, POSTER_GRADIENTS.rose, 'heart')) +
      badge(122, 126, 17, GREEN, centeredGlyph('plus', DARK_GREEN, 22, { weight: 3.2 })) +
      sparkle(34, 44, 6, palette.green) +
      sparkle(146, 44, 5, palette.white, 0.8),
  ),

  addToWatchSpects_Image: image(
    80,
    80,
    glow(40, 42, 40, palette.violet, 0.5) +
      place(
        40,
        42,
        path(
          'M-33 -12Q-33 -15 -30 -15H30Q33 -15 33 -12V3Q33 15 20 15Q9 15 5 5Q0 1 -5 5Q-9 15 -20 15Q-33 15 -33 3Z',
          linear(['#fff', '#D6C6F4']),
        ) +
          path('M-28 -9H-6V1Q-9 10 -18 10Q-28 10 -28 1Z', linear(['#FF6C93', palette.rose])) +
          path('M6 -9H28V1Q28 10 18 10Q9 10 6 1Z', linear(['#3DE0FF', '#2A7BFF'])) +
          path('M-24 -1L-17 -8M10 0L18 -8', 'none', stroke('#fff', 2.6, 'opacity="0.7"')),
        { rotation: -8 },
      ) +
      popcorn(16, 16, 6, 20) +
      popcorn(66, 66, 5, 70) +
      sparkle(64, 14, 5, palette.green),
  ),
  addToWatchHandFire_Image: image(
    80,
    80,
    glow(40, 42, 40, '#FF8A3D', 0.4) +
      path(
        'M42 6C46 20 62 27 62 48C62 63 52 72 40 72S18 63 18 48C18 38 24 33 27 25C31 29 32 33 32 36C39 29 43 18 42 6Z',
        linear(['#FFB84D', '#FC4678']),
      ) +
      path(
        'M41 36C44 43 51 47 51 56C51 64 46 68 40 68S29 64 29 56C29 51 32 48 34 44C36 46 37 48 37 50C40 46 42 41 41 36Z',
        linear(['#FFF3B0', '#FFC861']),
      ) +
      sparkle(66, 20, 5, palette.green) +
      sparkle(14, 26, 4, palette.white, 0.8),
  ),
  rate_to_curate: image(
    100,
    100,
    glow(50, 52, 50, palette.violet, 0.55) +
      place(34, 52, poster(40, 60, POSTER_GRADIENTS.sea, 'sun'), { rotation: -14 }) +
      place(66, 52, poster(40, 60, POSTER_GRADIENTS.night, 'city'), { rotation: 14 }) +
      place(50, 48, poster(46, 68, POSTER_GRADIENTS.rose, 'hills')) +
      badge(74, 78, 13, GREEN, heart(0, 0.5, 6.2, DARK_GREEN)) +
      badge(26, 78, 13, PINK, centeredGlyph('thumbs-down', '#fff', 14, { weight: 2.5 })),
  ),
  circle_add_to_wl: image(
    100,
    100,
    backdrop(100) +
      path('M32 24Q32 19 37 19H63Q68 19 68 24V78L50 66L32 78Z', VIOLET, stroke('#7A3FF2', 2)) +
      place(50, 43, centeredGlyph('plus', '#fff', 28, { weight: 3 })) +
      sparkle(78, 30, 5, palette.green),
  ),
  create_account: image(
    100,
    100,
    glow(50, 50, 50, palette.violet, 0.5) +
      place(50, 51, popcornBox(), { rotation: -6, scale: 0.6 }) +
      badge(79, 74, 14, GREEN, centeredGlyph('user-round-plus', DARK_GREEN, 16, { weight: 2.5 })) +
      sparkle(16, 26, 6, palette.butter) +
      sparkle(86, 22, 5, palette.pink),
  ),
  tick_tv: image(
    50,
    50,
    glow(25, 25, 25, palette.green, 0.5) +
      circle(25, 25, 18, GREEN) +
      place(25, 25, centeredGlyph('check', DARK_GREEN, 24, { weight: 3.2 })),
  ),
  like_icon: image(
    84,
    84,
    glow(42, 42, 42, palette.green, 0.4) +
      circle(42, 42, 28, GREEN) +
      place(42, 41, centeredGlyph('thumbs-up', DARK_GREEN, 32, { weight: 2.2, fill: 0.15 })) +
      sparkle(74, 18, 5, palette.white) +
      sparkle(10, 62, 4, palette.pink),
  ),
  whtsAppIm: image(
    55,
    55,
    path('M27.5 5A22 22 0 1 1 17 46.4L7 49L9.6 39.2A22 22 0 0 1 27.5 5Z', GREEN) +
      [17.5, 27.5, 37.5].map((x) => circle(x, 27, 3.2, DARK_GREEN)).join(''),
  ),
  loader_wheel: image(
    194,
    194,
    circle(97, 97, 97, linear(['#24104D', '#150930'])) +
      reelFrames +
      circle(97, 97, 56, '#150930') +
      glow(97, 97, 56, palette.violet, 0.4),
  ),

  watch: avatar(
    152,
    [
      ['#7A3FF2', '#3B1A8A'],
      ['#FF6C93', '#C92F62'],
    ],
    path(
      'M29 42C27 22 40 17 51 17S74 24 71 43C68 37 66 33 62 31C52 35 40 34 35 32C32 35 31 38 29 42Z',
      '#2B1250',
    ),
  ),

  app_subs_premium_logo: image(
    180,
    40,
    place(0, 2, logoMark(), { scale: 0.36 }) +
      text('strimzo', 42, 19, 19, palette.white, 'letter-spacing="-0.3"') +
      place(42, 24, glyph('crown', palette.butter, { fill: 1 }), { scale: 0.54 }) +
      text('PREMIUM', 59, 35, 10.5, palette.butter, 'letter-spacing="2.2"'),
  ),
  plansPageCampaign: image(250, 76, place(0, 0, slogan(33, 5, 125, 'text-anchor="middle"'))),
  stickyBannerCampaign: image(133, 38, place(0, 1, slogan(16.5, 2.5))),
  app_subs_tv_mobile: image(
    84,
    36,
    place(29, 16, centeredGlyph('tv-minimal', palette.lilac, 34, { weight: 1.7 })) +
      place(53, 21, centeredGlyph('laptop', palette.green, 25, { weight: 1.9 })) +
      place(73, 22, centeredGlyph('smartphone', palette.pink, 22, { weight: 2 })),
  ),
  couponImage: image(
    120,
    84,
    glow(60, 42, 42, palette.pink, 0.5) +
      place(
        60,
        43,
        ticket(92, 50) +
          path('M16 -17V17', 'none', stroke('#fff', 2, 'stroke-dasharray="1 6" opacity="0.8"')) +
          text('%', -16, 12, 32, '#fff', 'text-anchor="middle"') +
          sparkle(30, 0, 7, '#fff'),
        { rotation: -8 },
      ) +
      sparkle(108, 14, 5, palette.green),
  ),
  mySubsPopcorn: image(
    120,
    150,
    shadow(60, 141, 46, 8) +
      place(60, 82, popcornBox(), { scale: 0.94 }) +
      popcorn(14, 34, 7, 40) +
      popcorn(108, 30, 6, 90),
  ),
};
