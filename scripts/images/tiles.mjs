// Tiles for choosing a mood or a duration.
import { box, circle, clip, glow, image, palette, linear, path, place, stroke } from './brush.mjs';
import { text } from './brand.mjs';
import { confetti, popcorn, sparkle } from './props.mjs';

const moodTile = (colors, body) => image(100, 130, box(0, 0, 100, 130, 0, linear(colors, 80)) + body);

const sparkles = (positions) => positions.map(([x, y, r]) => sparkle(x, y, r, palette.white, 0.85)).join('');

const neonLine = (d, color, width = 2) =>
  path(d, 'none', stroke(color, width * 3.5, 'opacity="0.25"')) + path(d, 'none', stroke(color, width));

const outline = `stroke="${palette.night}" stroke-width="1.2" paint-order="stroke"`;
const lettering = (decade, color) => text(decade, 50, 52, 30, color, `text-anchor="middle" ${outline}`);

const car =
  path('M-15 0V-7L-11 -16H11L15 -7V0Z', linear(['#FF6C93', palette.rose])) +
  path('M-10 -8L-8 -13.5H8L10 -8Z', '#2B1250') +
  [-10, 10].map((x) => circle(x, -4, 2, palette.butter) + box(x - 3, -1, 6, 5, 1.5, palette.night)).join('');

const hand =
  path(
    'M-9 44V14Q-15 8 -17 -4Q-17 -9 -12 -7L-8 4L-10 -18Q-9 -23 -5 -19L-2 2L-1 -24Q2 -29 5 -23L5 2L10 -17Q15 -20 15 -14L12 6L18 0Q23 0 20 6L10 20V44Z',
    linear(['#A9F27C', '#3E9A5E']),
  ) + path('M-5 24L3 21M-4 30L5 28', 'none', stroke('#1F5A3C', 2));

const rocket =
  path('M-6 16Q0 34 6 16Z', linear(['#FFF3B0', '#FF8A3D'])) +
  path('M-9 6L-16 18L-6 15ZM9 6L16 18L6 15Z', palette.rose) +
  path('M0 -26Q14 -10 8 17H-8Q-14 -10 0 -26Z', linear(['#fff', palette.lilac], 0)) +
  circle(0, -5, 4.5, '#3DA5FF', `stroke="${palette.plum}" stroke-width="1.6"`);

const laughingFace =
  circle(0, 0, 33, linear(['#FFE58A', '#FFB03D'])) +
  path('M-21 -7Q-14 -17 -7 -7M7 -7Q14 -17 21 -7', 'none', stroke('#5A2B0A', 3.6)) +
  path('M-20 4H20Q18 25 0 25T-20 4Z', '#5A2B0A') +
  path('M-17 5H17L15 10H-15Z', '#fff') +
  path('M-11 20Q0 12 11 20Q0 28 -11 20Z', palette.pink) +
  [-1, 1]
    .map((side) =>
      path(`M${side * 24} -3Q${side * 38} 8 ${side * 30} 12Q${side * 23} 12 ${side * 24} -3Z`, '#5CC8FF'),
    )
    .join('');

const peak =
  path('M-8 130L48 44L108 130Z', linear(['#6C4BB5', '#24104D'])) +
  path('M48 44L32 69L41 66L48 74L56 65L65 70Z', '#fff') +
  path('M48 46V22', 'none', stroke(palette.white, 2.2)) +
  path('M49 21L67 27L49 33Z', palette.green);

const bookPage = (side) =>
  path(
    `M0 -14Q${side * 18} -24 ${side * 36} -16V20Q${side * 18} 12 0 22Z`,
    linear(['#fff', '#D6C6F4'], 90 - side * 60),
  ) +
  [0, 1, 2]
    .map((row) =>
      path(
        `M${side * 7} ${-9 + row * 8}Q${side * 18} ${-15 + row * 8} ${side * 29} ${-11 + row * 8}`,
        'none',
        stroke('#9B86C9', 2),
      ),
    )
    .join('');

const gridColumns = [...Array(9).keys()].map((line) => `M50 84L${(line - 4) * 32 + 50} 132`).join('');
const gridRows = [84, 89, 97, 109, 125].map((y) => `M0 ${y}H100`).join('');

const cassette =
  box(-34, -22, 68, 44, 5, linear(['#FFC861', '#FF6C93'], 20)) +
  box(-28, -16, 56, 14, 2, '#fff') +
  path('M-23 -11H16M-23 -7H6', 'none', stroke('#9B86C9', 1.6)) +
  box(-19, 1, 38, 13, 6.5, palette.night) +
  [-11, 11].map((x) => circle(x, 7.5, 4.4, '#fff') + circle(x, 7.5, 1.8, palette.night)).join('');

const balloon = (x, y, colors, bend) =>
  path(`M${x} ${y + 20}Q${x + bend} ${y + 48} 50 118`, 'none', stroke('#fff', 1, 'opacity="0.6"')) +
  path(`M${x - 3.5} ${y + 22}L${x} ${y + 16}L${x + 3.5} ${y + 22}Z`, colors[1]) +
  `<ellipse cx="${x}" cy="${y}" rx="15" ry="18.5" fill="${linear(colors, 60)}"/>` +
  path(
    `M${x - 8} ${y - 5}Q${x - 7} ${y - 12} ${x - 2} ${y - 13}`,
    'none',
    stroke('#fff', 2.2, 'opacity="0.7"'),
  );

const moodTiles = {
  mood_roadTrips: moodTile(
    ['#5A25C4', '#FC4678', '#FFB45E'],
    circle(50, 62, 19, linear(['#FFF3B0', '#FFC861'])) +
      path('M0 74L22 58L44 74L66 54L100 76V130H0Z', '#3B1368') +
      path('M44 74H56L92 130H8Z', '#1B0D34') +
      path('M50 78V84M50 90V100M50 122V130', 'none', stroke(palette.butter, 2.4)) +
      place(52, 116, car),
  ),
  mood_zombies: moodTile(
    ['#0E2A33', '#123F3A', '#1F6B4A'],
    glow(68, 34, 34, '#D9FFB0', 0.5) +
      circle(68, 34, 15, '#EAFFD0') +
      path('M12 108V78Q12 64 23 64T34 78V108Z', '#3C5560') +
      path('M23 72V86M18 77H28', 'none', stroke('#20333B', 2.6)) +
      place(60, 76, hand, { scale: 1.05 }) +
      path('M0 108Q26 98 50 107T100 104V130H0Z', '#0A1D1C'),
  ),
  mood_space: moodTile(
    ['#120436', '#2A1278', '#5A25C4'],
    circle(66, 92, 27, linear(['#FFB45E', '#E0366F'], 60)) +
      `<ellipse cx="66" cy="92" rx="44" ry="10" transform="rotate(-20 66 92)" fill="none" ${stroke('#FFE9A8', 3.4)}/>` +
      `<g clip-path="${clip(box(0, 0, 100, 91, 0, '#fff'))}">${circle(66, 92, 27, linear(['#FFB45E', '#E0366F'], 60))}</g>` +
      place(36, 44, rocket, { rotation: 28 }) +
      sparkles([
        [78, 24, 5],
        [14, 20, 4],
        [16, 84, 4],
        [88, 52, 3],
        [62, 14, 3],
      ]),
  ),
  mood_laugh: moodTile(
    ['#FF6C93', '#D92A5E'],
    glow(50, 64, 56, '#FFE58A', 0.5) +
      place(50, 65, laughingFace, { rotation: -8 }) +
      sparkles([
        [16, 22, 5],
        [84, 108, 5],
      ]),
  ),
  mood_motivation: moodTile(
    ['#3DC8FF', '#FFB45E', '#FF6C93'],
    [...Array(12).keys()]
      .map((ray) =>
        place(50, 46, path('M-4 0L0 -110L4 0Z', '#fff', 'opacity="0.18"'), { rotation: ray * 30 }),
      )
      .join('') + peak,
  ),
  mood_learn: moodTile(
    ['#0D5C9E', '#2FB8C4'],
    glow(50, 44, 46, '#FFF3B0', 0.6) +
      circle(50, 40, 15, linear(['#FFF8D0', '#FFC861'])) +
      path('M44 53H56V59Q50 63 44 59Z', palette.lilac) +
      path('M46 42L50 46L54 42M50 46V54', 'none', stroke('#C97A1E', 2)) +
      place(50, 92, bookPage(-1) + bookPage(1)) +
      sparkles([
        [16, 26, 4],
        [84, 30, 5],
        [82, 62, 3],
      ]),
  ),
  mood_eighties: moodTile(
    ['#1B0541', '#5A1A8A', '#1B0541'],
    `<g clip-path="${clip(box(0, 0, 100, 84, 0, '#fff'))}">${circle(50, 76, 31, linear(['#FFE08F', '#FC4678']))}${[62, 69, 76].map((y, row) => box(0, y, 100, 2 + row, 0, '#3F1170')).join('')}</g>` +
      neonLine(gridColumns + gridRows, '#FF5AD0', 0.9) +
      place(0, -18, lettering('80’s', linear(['#7DF9FF', '#3DA5FF']))),
  ),
  mood_nineties: moodTile(
    ['#1FC9B4', '#0D7A8E'],
    path('M8 22l7 -7l7 7l7 -7l7 7M64 116l7 -7l7 7l7 -7l7 7', 'none', stroke(palette.butter, 3.2)) +
      circle(86, 20, 7, 'none', stroke(palette.pink, 3.4)) +
      path('M12 118L24 118L18 107Z', '#7A3FF2') +
      place(0, 4, lettering('90’s', palette.white)) +
      place(50, 86, cassette, { rotation: -7 }),
  ),
  mood_fun: moodTile(
    ['#7A3FF2', '#2A1278'],
    confetti(100, 130, 26) +
      balloon(27, 50, ['#FF9CB8', palette.rose], 4) +
      balloon(73, 46, ['#8DFFC8', '#00B981'], -4) +
      balloon(50, 32, ['#FFE08F', '#FF9C4A'], 0) +
      popcorn(50, 118, 7, 20),
  ),
};

const pointOnClock = (minutes, r) => {
  const angle = (minutes / 60) * 2 * Math.PI;
  return `${50 + r * Math.sin(angle)} ${50 - r * Math.cos(angle)}`;
};

/** A clock that shows a duration of up to two hours. The second hour is a ring around it. */
function clock(minutes) {
  const firstHourMinutes = Math.min(minutes, 60);
  const secondHourMinutes = minutes - firstHourMinutes;
  const clockFill = linear(['#4BFFAA', '#00C98A'], 60);
  return image(
    100,
    100,
    circle(50, 50, 31, '#2E1E65') +
      (firstHourMinutes === 60
        ? circle(50, 50, 31, clockFill)
        : path(
            `M50 50V19A31 31 0 ${firstHourMinutes > 30 ? 1 : 0} 1 ${pointOnClock(firstHourMinutes, 31)}Z`,
            clockFill,
          )) +
      [0, 15, 30, 45]
        .map((minute) =>
          path(
            `M${pointOnClock(minute, 25)}L${pointOnClock(minute, 28)}`,
            'none',
            stroke('#fff', 2, 'opacity="0.8"'),
          ),
        )
        .join('') +
      path(`M50 50V28M50 50L${pointOnClock(minutes % 60, 17)}`, 'none', stroke(palette.white, 3.4)) +
      circle(50, 50, 3.4, palette.white) +
      circle(50, 50, 39, 'none', stroke('#2E1E65', 5)) +
      (secondHourMinutes === 60
        ? circle(50, 50, 39, 'none', stroke(palette.pink, 5))
        : secondHourMinutes > 0
          ? path(
              `M50 11A39 39 0 ${secondHourMinutes > 30 ? 1 : 0} 1 ${pointOnClock(secondHourMinutes, 39)}`,
              'none',
              stroke(palette.pink, 5),
            )
          : ''),
  );
}

export const tileImages = {
  ...moodTiles,
  ...Object.fromEntries(
    [15, 30, 45, 60, 75, 90, 105, 120].map((minutes) => [`minutes_${minutes}`, clock(minutes)]),
  ),
};
