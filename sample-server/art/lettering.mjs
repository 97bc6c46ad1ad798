import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import opentype from 'opentype.js';

const require = createRequire(import.meta.url);

// Text is drawn as outlines, so that pictures look the same on every machine.
const FACES = {
  heading: 'anton/400Regular/Anton_400Regular.ttf',
  narrow: 'bebas-neue/400Regular/BebasNeue_400Regular.ttf',
  poster: 'rozha-one/RozhaOne_400Regular.ttf',
  painted: 'yatra-one/YatraOne_400Regular.ttf',
  jolly: 'shrikhand/400Regular/Shrikhand_400Regular.ttf',
  script: 'kaushan-script/400Regular/KaushanScript_400Regular.ttf',
  elegant: 'abril-fatface/400Regular/AbrilFatface_400Regular.ttf',
  roman: 'cinzel/700Bold/Cinzel_700Bold.ttf',
  plain: 'montserrat/700Bold/Montserrat_700Bold.ttf',
};

const fonts = new Map();
function fontOf(face) {
  if (!fonts.has(face)) {
    const { buffer } = new Uint8Array(readFileSync(require.resolve(`@expo-google-fonts/${FACES[face]}`)));
    fonts.set(face, opentype.parse(buffer));
  }
  return fonts.get(face);
}

/** Returns the outline of a line of text. Its box fits the glyphs, without the font's own margins. */
function line(text, { face = 'plain', size = 20, spacing = 0 } = {}) {
  const path = fontOf(face).getPath(text, 0, 0, size, { letterSpacing: spacing });
  const box = path.getBoundingBox();
  return { d: outlineOf(path), x: box.x1, y: box.y1, width: box.x2 - box.x1, height: box.y2 - box.y1 };
}

/** The library's own conversion drops parts of some glyphs. */
const outlineOf = ({ commands }) =>
  commands
    .map(({ type, x1, y1, x2, y2, x, y }) => {
      const points = [x1, y1, x2, y2, x, y].filter((value) => value !== undefined);
      return type + points.map((value) => value.toFixed(1)).join(' ');
    })
    .join('');

const place = (outline, x, y, scale = 1) =>
  `<path transform="translate(${(x - outline.x * scale).toFixed(1)} ${(y - outline.y * scale).toFixed(1)}) scale(${scale.toFixed(4)})" d="${outline.d}"/>`;

/** Returns the markup of a single line, aligned to x. It shrinks if it's wider than `width`. */
export function label(text, { x, y, size, width = Infinity, align = 'middle', ...style }) {
  const outline = line(text, { size, ...style });
  const scale = Math.min(1, width / outline.width);
  const shift = { start: 0, middle: 0.5, end: 1 }[align] * outline.width * scale;
  return place(outline, x - shift, y, scale);
}

/** Returns every way to break the words into this many lines. Titles are short. */
function breaks(words, count) {
  if (count === 1) return [[words.join(' ')]];
  return words.slice(0, words.length - count + 1).flatMap((_, index) => {
    const first = words.slice(0, index + 1).join(' ');
    return breaks(words.slice(index + 1), count - 1).map((rest) => [first, ...rest]);
  });
}

/**
 * Sets a title as a block that fills `width`, or less if it would get higher than `height`.
 * With `stacked`, shorter lines are enlarged towards the same width, as on painted film posters.
 * @returns {{ markup: string, height: number }} with its top left corner at 0, 0
 */
export function titleBlock(
  text,
  { face, width, height, stacked = false, spacing = 0, leading = 0.16, align = 'middle' },
) {
  const words = text.split(' ');
  const settings = [1, 2, 3, 4]
    .filter((count) => count <= words.length)
    .flatMap((count) => breaks(words, count))
    .map((lines) => setLines(lines, { face, width, height, stacked, spacing, leading, align }));
  return settings.reduce((best, setting) => (setting.ink > best.ink ? setting : best));
}

function setLines(lines, { face, width, height, stacked, spacing, leading, align }) {
  const outlines = lines.map((text) => line(text, { face, size: 100, spacing }));
  const widest = Math.max(...outlines.map((outline) => outline.width));
  const scales = outlines.map(
    (outline) => width / (stacked ? Math.min(widest, Math.max(outline.width, widest / 2.6)) : widest),
  );
  const heights = outlines.map((outline, index) => outline.height * scales[index]);
  const gap = Math.min(...heights) * leading + 2;
  const apart = outlines
    .slice(1)
    .map((next, i) => (outlines[i].y + outlines[i].height) * scales[i] - next.y * scales[i + 1]);
  let baseline = -outlines[0].y * scales[0];
  const tops = outlines.map((outline, index) => {
    const top = baseline + outline.y * scales[index];
    // Lines of the same size are spaced evenly, with or without descenders.
    baseline += gap + (stacked ? apart[index] : Math.max(...apart));
    return top;
  });
  const total = tops.at(-1) + heights.at(-1);
  const fit = Math.min(1, height / total);

  const markup = outlines.map((outline, index) => {
    const scale = scales[index] * fit;
    const room = width - outline.width * scale;
    return place(outline, align === 'start' ? 0 : room / 2, tops[index] * fit, scale);
  });
  // The best layout covers the largest area, with lines that are readable and not too uneven.
  const widths = outlines.map((outline, index) => outline.width * scales[index]);
  const evenness = Math.min(1, (3 * Math.min(...widths)) / Math.max(...widths));
  const ink = outlines.reduce(
    (sum, outline, index) => sum + outline.width * outline.height * (scales[index] * fit) ** 2,
    0,
  );
  return {
    markup: markup.join(''),
    height: total * fit,
    ink: ink * evenness * Math.min(...heights.map((one) => one * fit)) ** 0.5,
  };
}
