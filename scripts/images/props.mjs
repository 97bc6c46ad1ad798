// Objects for the illustrations. Those that take no position are centred on the origin, except `backdrop` and
// `confetti`, which have their top left corner there.
import { blur, box, circle, clip, glow, palette, linear, path, place, radial, stroke } from './brush.mjs';
import { logoMark } from './brand.mjs';

export const sparkle = (x, y, r, color = palette.white, opacity = 1) =>
  path(
    `M${x} ${y - r}Q${x + r * 0.14} ${y - r * 0.14} ${x + r} ${y}Q${x + r * 0.14} ${y + r * 0.14} ${x} ${y + r}Q${x - r * 0.14} ${y + r * 0.14} ${x - r} ${y}Q${x - r * 0.14} ${y - r * 0.14} ${x} ${y - r}Z`,
    color,
    `opacity="${opacity}"`,
  );

const CORN_FILL = radial(
  [
    ['#FFFDF6', 1, 0],
    [palette.cream, 1, 0.45],
    ['#FFD98A', 1, 0.8],
    ['#F2AE4E', 1, 1],
  ],
  [0.38, 0.32, 0.75],
);

export const popcorn = (x, y, r, rotation = 0) =>
  place(
    x,
    y,
    circle(-r * 0.48, r * 0.1, r * 0.56, CORN_FILL) +
      circle(r * 0.46, r * 0.16, r * 0.54, CORN_FILL) +
      circle(r * 0.06, r * 0.5, r * 0.48, CORN_FILL) +
      circle(0, -r * 0.38, r * 0.6, CORN_FILL) +
      circle(r * 0.06, r * 0.12, r * 0.16, '#E08A2E', 'opacity="0.55"'),
    { rotation },
  );

/** The position, radius and rotation of each piece. */
const POPCORN_HEAP = [
  [-30, -46, 13, 20],
  [30, -46, 13, 70],
  [-11, -50, 14, 110],
  [12, -51, 14, 0],
  [-22, -63, 12, 200],
  [22, -63, 12, 160],
  [0, -68, 14, 40],
  [-36, -55, 9, 10],
  [37, -55, 9, 100],
];

/** A striped box of popcorn, about 90 × 140, standing on y = 62. */
export function popcornBox() {
  const [halfTopWidth, halfBottomWidth] = [42, 30];
  const getStripeEdge = (index) => [
    -halfTopWidth + (index * 2 * halfTopWidth) / 7,
    -halfBottomWidth + (index * 2 * halfBottomWidth) / 7,
  ];
  const rim = [1, 2, 3, 4, 5, 6, 7].map(
    (index) => `Q${getStripeEdge(index - 0.5)[0]} -49 ${getStripeEdge(index)[0]} -40`,
  );
  const boxOutline = `M${-halfTopWidth} -40${rim.join('')}L${halfBottomWidth + 1} 56Q${halfBottomWidth} 62 ${halfBottomWidth - 6} 62H${6 - halfBottomWidth}Q${-halfBottomWidth} 62 ${-halfBottomWidth - 1} 56Z`;
  const stripes = [...Array(7).keys()].map((index) => {
    const [[topLeft, bottomLeft], [topRight, bottomRight]] = [getStripeEdge(index), getStripeEdge(index + 1)];
    const color = index % 2 ? linear(['#FFFFFF', '#DCCBFF']) : linear(['#FF6C93', '#D92A5E']);
    return path(
      `M${topLeft} -40L${bottomLeft} 64H${bottomRight}L${topRight} -40Q${(topLeft + topRight) / 2} -49 ${topLeft} -40Z`,
      color,
    );
  });
  const shading = linear(
    [
      ['#fff', 0.22, 0],
      ['#fff', 0, 0.3],
      ['#2a0a3d', 0, 0.55],
      ['#2a0a3d', 0.38, 1],
    ],
    0,
  );
  return (
    POPCORN_HEAP.map((piece) => popcorn(...piece)).join('') +
    `<g clip-path="${clip(`<path d="M-60 -60H60V-40L${halfBottomWidth + 1} 56Q${halfBottomWidth} 62 ${halfBottomWidth - 6} 62H${6 - halfBottomWidth}Q${-halfBottomWidth} 62 ${-halfBottomWidth - 1} 56L-60 -40Z"/>`)}">${stripes.join('')}</g>` +
    path(boxOutline, shading) +
    circle(0, 12, 19, linear([palette.plum, palette.night])) +
    place(-13, -1, logoMark(), { scale: 0.26 })
  );
}

const MOTIFS = {
  hills: (w, h) =>
    circle(w * 0.22, -h * 0.2, w * 0.13, '#fff', 'opacity="0.9"') +
    path(
      `M${-w} ${h * 0.2}L${-w * 0.16} ${-h * 0.06}L${w * 0.2} ${h * 0.26}L${w * 0.36} ${h * 0.1}L${w} ${h * 0.5}V${h}H${-w}Z`,
      '#120436',
      'opacity="0.55"',
    ) +
    path(
      `M${-w} ${h * 0.34}Q${-w * 0.1} ${h * 0.12} ${w} ${h * 0.4}V${h}H${-w}Z`,
      '#120436',
      'opacity="0.6"',
    ),
  sun: (w, h) =>
    circle(0, -h * 0.04, w * 0.27, linear(['#FFF1B8', '#FF8A5C'])) +
    [0, 1, 2, 3]
      .map((row) =>
        path(
          `M${-w} ${h * (0.1 + row * 0.1)}q${w * 0.25} ${-h * 0.05} ${w * 0.5} 0t${w * 0.5} 0t${w * 0.5} 0t${w * 0.5} 0V${h}H${-w}Z`,
          '#1B0541',
          'opacity="0.3"',
        ),
      )
      .join(''),
  city: (w, h) =>
    circle(-w * 0.18, -h * 0.2, w * 0.1, '#FFE9A8') +
    [-0.5, -0.32, -0.12, 0.08, 0.26, 0.4]
      .map((x, index) =>
        box(
          w * x,
          h * [0.14, -0.02, 0.1, -0.1, 0.06, 0.18][index],
          w * 0.17,
          h,
          1.5,
          '#0d0226',
          'opacity="0.62"',
        ),
      )
      .join(''),
  planet: (w, h) =>
    circle(0, -h * 0.06, w * 0.22, linear(['#ffffff', '#C9A4FF'], 60)) +
    `<ellipse cx="0" cy="${-h * 0.06}" rx="${w * 0.38}" ry="${w * 0.09}" transform="rotate(-18 0 ${-h * 0.06})" ${stroke('#fff', w * 0.035)} fill="none" opacity="0.75"/>` +
    [
      [-0.3, -0.34],
      [0.32, -0.3],
      [0.28, 0.2],
      [-0.28, 0.16],
    ]
      .map(([x, y]) => sparkle(w * x, h * y, w * 0.06))
      .join(''),
  heart: (w, h) => heart(0, -h * 0.04, w * 0.26, '#fff', 0.92),
  mask: (w, h) =>
    path(
      `M${-w * 0.24} ${-h * 0.18}Q0 ${-h * 0.1} ${w * 0.24} ${-h * 0.18}Q${w * 0.28} ${h * 0.14} 0 ${h * 0.18}Q${-w * 0.28} ${h * 0.14} ${-w * 0.24} ${-h * 0.18}Z`,
      '#fff',
      'opacity="0.92"',
    ) +
    path(
      `M${-w * 0.13} ${-h * 0.05}h${w * 0.08}M${w * 0.05} ${-h * 0.05}h${w * 0.08}M${-w * 0.1} ${h * 0.05}Q0 ${h * 0.13} ${w * 0.1} ${h * 0.05}`,
      'none',
      stroke('#3b1368', w * 0.045),
    ),
};

export const heart = (x, y, r, color, opacity = 1) =>
  path(
    `M${x} ${y + r * 0.92}C${x - r * 1.5} ${y} ${x - r * 1.05} ${y - r * 0.95} ${x - r * 0.45} ${y - r * 0.82}Q${x - r * 0.1} ${y - r * 0.76} ${x} ${y - r * 0.42}Q${x + r * 0.1} ${y - r * 0.76} ${x + r * 0.45} ${y - r * 0.82}C${x + r * 1.05} ${y - r * 0.95} ${x + r * 1.5} ${y} ${x} ${y + r * 0.92}Z`,
    color,
    `opacity="${opacity}"`,
  );

export function poster(width, height, colors, motif) {
  const frame = box(-width / 2, -height / 2, width, height, width * 0.1, '#fff');
  return (
    box(
      -width / 2,
      -height / 2 + height * 0.06,
      width,
      height,
      width * 0.1,
      '#05010d',
      `opacity="0.5" filter="${blur(width * 0.07)}"`,
    ) +
    `<g clip-path="${clip(frame)}">${box(-width / 2, -height / 2, width, height, 0, linear(colors, 65))}${MOTIFS[motif](width, height)}` +
    box(-width * 0.36, height * 0.33, width * 0.5, height * 0.035, height * 0.02, '#fff', 'opacity="0.9"') +
    box(-width * 0.36, height * 0.4, width * 0.32, height * 0.025, height * 0.02, '#fff', 'opacity="0.5"') +
    '</g>' +
    box(
      -width / 2 + 0.5,
      -height / 2 + 0.5,
      width - 1,
      height - 1,
      width * 0.1,
      'none',
      `stroke="#fff" stroke-opacity="0.22" stroke-width="1"`,
    )
  );
}

export const POSTER_GRADIENTS = {
  rose: ['#FF7A9E', '#B01C5F'],
  violet: ['#A06BFF', '#4319A8'],
  sea: ['#2FD9C4', '#0D5C9E'],
  dawn: ['#FFB45E', '#E0366F'],
  night: ['#4C6BFF', '#2A1278'],
  leaf: ['#4EF0A0', '#0A7A78'],
};

export const playButton = (x, y, r, color = linear(['#FF6C93', palette.rose], 60)) =>
  circle(x, y + r * 0.12, r, '#05010d', `opacity="0.4" filter="${blur(r * 0.16)}"`) +
  circle(x, y, r, color) +
  path(
    `M${x - r * 0.26} ${y - r * 0.36}L${x + r * 0.42} ${y}L${x - r * 0.26} ${y + r * 0.36}Z`,
    '#fff',
    stroke('#fff', r * 0.16),
  );

export const badge = (x, y, r, color, symbol) =>
  circle(x, y + r * 0.14, r, '#05010d', `opacity="0.45" filter="${blur(r * 0.18)}"`) +
  circle(x, y, r, color) +
  place(x, y, symbol);

export function phone(width, height, content) {
  const r = width * 0.13;
  const screen = box(-width / 2 + 4, -height / 2 + 4, width - 8, height - 8, r - 3, '#fff');
  return (
    box(-width / 2, -height / 2 + 8, width, height, r, '#05010d', `opacity="0.55" filter="${blur(9)}"`) +
    box(-width / 2, -height / 2, width, height, r, linear(['#6C4BB5', '#2B1657'], 60)) +
    `<g clip-path="${clip(screen)}">${box(-width / 2, -height / 2, width, height, 0, linear(['#24104D', '#13082A']))}${content}</g>` +
    box(-width * 0.13, -height / 2 + 8, width * 0.26, 4, 2, '#0b0418')
  );
}

export function television(width, height, content) {
  const screen = box(-width / 2 + 4, -height / 2 + 4, width - 8, height - 8, 6, '#fff');
  return (
    path(`M${-width * 0.2} ${height / 2 + 10}H${width * 0.2}`, 'none', stroke('#6C4BB5', 5)) +
    path(`M0 ${height / 2}V${height / 2 + 9}`, 'none', stroke('#4A2F8A', 7)) +
    box(-width / 2, -height / 2, width, height, 9, linear(['#6C4BB5', '#2B1657'], 60)) +
    `<g clip-path="${clip(screen)}">${box(-width / 2, -height / 2, width, height, 0, linear(['#24104D', '#13082A']))}${content}</g>`
  );
}

/** The round background of an illustration. */
export const backdrop = (size, color = palette.violet) => {
  const r = size / 2;
  return (
    circle(r, r, r, linear(['#2C1262', '#170A33'], 80)) +
    glow(r, r * 0.85, r * 0.95, color, 0.5) +
    circle(r, r, r * 0.78, 'none', 'stroke="#fff" stroke-opacity="0.07" stroke-width="1"') +
    circle(r, r, r - 0.5, 'none', 'stroke="#fff" stroke-opacity="0.1" stroke-width="1"')
  );
};

const CONFETTI_COLORS = [palette.pink, palette.green, palette.butter, '#9B6BFF', '#3DC8FF'];

/** Computes the positions without `Math.random`, so that the image is the same each time. */
export const confetti = (width, height, count) =>
  [...Array(count).keys()]
    .map((index) => {
      const x = 3 + ((index * 0.618034) % 1) * (width - 6);
      const y = 3 + ((Math.sin(index) * 9999 + 9999) % 1) * (height - 6);
      const color = CONFETTI_COLORS[index % CONFETTI_COLORS.length];
      const piece = index % 3 ? box(-2.2, -1.2, 4.4, 2.4, 0.8, color) : circle(0, 0, 1.6, color);
      return place(x, y, piece, { rotation: index * 47 });
    })
    .join('');
