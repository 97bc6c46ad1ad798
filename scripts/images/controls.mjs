// Switches, chips, ribbons, dividers and other small elements.
import { blur, box, circle, glow, image, palette, linear, path, place, radial, stroke } from './brush.mjs';

const switchImage = (
  width,
  height,
  {
    isOn,
    track = isOn ? linear([palette.green, '#00CF86'], 0) : '#3A2A5E',
    thumb = isOn ? palette.white : '#B7A8D6',
  },
) => {
  const r = height / 2;
  return image(
    width,
    height,
    box(0.5, 0.5, width - 1, height - 1, r, track) +
      circle(isOn ? width - r : r, r + 0.6, r - 3, '#05010d', `opacity="0.35" filter="${blur(0.8)}"`) +
      circle(isOn ? width - r : r, r, r - 3, thumb),
  );
};

const fadeAtEnds = (color, opacity) =>
  linear(
    [
      [color, 0, 0],
      [color, opacity, 0.5],
      [color, 0, 1],
    ],
    0,
  );

const chip = ({ isSelected }) =>
  image(
    184,
    60,
    isSelected
      ? box(
          0,
          0,
          184,
          60,
          8,
          linear(
            [
              ['#7A3FF2', 0.55],
              ['#2E1E65', 0.1],
            ],
            25,
          ),
        ) +
          glow(20, 6, 80, palette.green, 0.16) +
          box(
            0.75,
            0.75,
            182.5,
            58.5,
            7.5,
            'none',
            `stroke="${palette.green}" stroke-opacity="0.75" stroke-width="1.5"`,
          )
      : box(
          0,
          0,
          184,
          60,
          8,
          linear(
            [
              ['#3A2670', 0.5],
              ['#190E34', 0],
            ],
            25,
          ),
        ) + box(0.5, 0.5, 183, 59, 7.5, 'none', 'stroke="#8D7CAA" stroke-opacity="0.28"'),
  );

const ribbon = (width, colors) =>
  image(
    width,
    26,
    path(`M7 0H${width}V21H7Q2 21 2.6 16L3 5Q3 0 7 0Z`, linear(colors, 0)) +
      path(`M${width - 6} 21H${width}L${width - 6} 26Z`, colors[1], 'opacity="0.55"'),
  );

export const controlImages = {
  activeSwitch: switchImage(44, 24, { isOn: true }),
  defaultSwitch: switchImage(44, 24, { isOn: false }),
  switchOff: switchImage(44, 24, { isOn: false, track: '#D9D0EA', thumb: palette.white }),
  onSwtich: switchImage(52, 28, { isOn: true }),
  offSwitch: switchImage(52, 28, { isOn: false }),

  sq_bg: chip({ isSelected: false }),
  sq_active_bg: chip({ isSelected: true }),

  Line: image(
    345,
    1,
    box(
      0,
      0,
      345,
      1,
      0,
      linear(
        [
          ['#6A4BB0', 0.9],
          ['#6A4BB0', 0.15],
        ],
        0,
      ),
    ),
  ),
  rectangleSplitter: image(338, 5, box(0, 2, 338, 1, 0, fadeAtEnds('#8D7CAA', 0.8))),
  app_intro_line: image(120, 3, box(0, 0, 120, 3, 1.5, linear([palette.pink, [palette.pink, 0]], 0))),

  recCaps: ribbon(112, ['#FF6C93', '#D92A5E']),
  freeTrailImage: ribbon(92, [palette.green, '#12CF83']),

  // Darkens the lower part of a photo, so that the name on it is readable.
  cast_bg_top: image(
    110,
    120,
    box(
      0,
      0,
      110,
      120,
      0,
      linear([
        ['#100721', 0, 0],
        ['#100721', 0.75, 0.45],
        ['#100721', 0.96, 1],
      ]),
    ),
    { scale: 2 },
  ),
  card_shadow: image(
    315,
    26,
    `<ellipse cx="157.5" cy="13" rx="157" ry="13" fill="${radial([
      ['#000', 0.75, 0],
      ['#05010d', 0.45, 0.5],
      ['#05010d', 0, 1],
    ])}"/>`,
    { scale: 2 },
  ),
  Ellipse148: image(
    375,
    110,
    `<ellipse cx="187.5" cy="110" rx="187" ry="108" fill="${radial([
      [palette.violet, 0.55, 0],
      [palette.violet, 0.22, 0.5],
      [palette.violet, 0, 1],
    ])}"/>`,
    { scale: 2 },
  ),

  // Some pages tint the whole image, so the tick must be a hole.
  Subtraction_successfull: image(
    68,
    68,
    place(
      34,
      34,
      path(
        [...Array(12).keys()]
          .map((index) => {
            const pointAt = (angle, r) =>
              `${(Math.cos(angle) * r).toFixed(2)} ${(Math.sin(angle) * r).toFixed(2)}`;
            const angle = (index * Math.PI) / 6;
            return `${index ? '' : `M${pointAt(angle, 29)}`}Q${pointAt(angle + Math.PI / 12, 37)} ${pointAt(angle + Math.PI / 6, 29)}`;
          })
          .join('') + 'ZM-15.5 1.5L-5 12L16 -9L12.2 -12.8L-5 4.4L-11.7 -2.3Z',
        palette.green,
        'fill-rule="evenodd"',
      ),
    ),
  ),
  congatsIcon: image(
    44,
    44,
    path('M6 39L16 14L31 29Z', linear(['#FF7A9E', palette.rose], 50), stroke(palette.rose, 2)) +
      path('M10.5 28L18 35.5M13.6 20.5L25.4 32', 'none', stroke('#fff', 2.4, 'opacity="0.7"')) +
      path('M22 13Q22 7 27 5M30 22Q36 22 39 26', 'none', stroke('#7A3FF2', 2.4)) +
      path('M26 18Q32 14 31 8', 'none', stroke('#00C98A', 2.4)) +
      circle(38, 12, 2.4, palette.butter) +
      circle(19, 6, 1.8, '#3DA5FF') +
      circle(39, 35, 1.8, palette.pink) +
      circle(36, 4.5, 1.6, '#7A3FF2'),
  ),
};
