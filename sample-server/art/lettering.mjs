import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import opentype from 'opentype.js';

const require = createRequire(import.meta.url);

// Text is converted to outlines, so that pictures look the same on every computer.
const FONT_FILES = {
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
function loadFont(name) {
  if (!fonts.has(name)) {
    // Copy the file, because a `Buffer` can be part of a larger `ArrayBuffer`.
    const { buffer } = new Uint8Array(
      readFileSync(require.resolve(`@expo-google-fonts/${FONT_FILES[name]}`)),
    );
    fonts.set(name, opentype.parse(buffer));
  }
  return fonts.get(name);
}

function outlineText(text, { font = 'plain', size = 20, spacing = 0 } = {}) {
  const path = loadFont(font).getPath(text, 0, 0, size, { letterSpacing: spacing });
  const box = path.getBoundingBox();
  return { d: formatPath(path), x: box.x1, y: box.y1, width: box.x2 - box.x1, height: box.y2 - box.y1 };
}

/** Replaces the `toPathData` method of opentype.js, which drops parts of some glyphs. */
const formatPath = ({ commands }) =>
  commands
    .map(({ type, x1, y1, x2, y2, x, y }) => {
      const points = [x1, y1, x2, y2, x, y].filter((value) => value !== undefined);
      return type + points.map((value) => value.toFixed(1)).join(' ');
    })
    .join('');

const drawOutline = (outline, x, y, scale) =>
  `<path transform="translate(${(x - outline.x * scale).toFixed(1)} ${(y - outline.y * scale).toFixed(1)}) scale(${scale.toFixed(4)})" d="${outline.d}"/>`;

/**
 * Draws a single line of text, aligned to `x`. The top of its letters is at `y`. The text shrinks if it's wider than
 * `maxWidth`.
 */
export function drawLabel(text, { x, y, size, maxWidth = Infinity, align = 'middle', ...style }) {
  const outline = outlineText(text, { size, ...style });
  const scale = Math.min(1, maxWidth / outline.width);
  const shift = { start: 0, middle: 0.5, end: 1 }[align] * outline.width * scale;
  return drawOutline(outline, x - shift, y, scale);
}

/** Returns all ways to break the words into `count` lines. */
function listLineBreaks(words, count) {
  if (count === 1) return [[words.join(' ')]];
  return words.slice(0, words.length - count + 1).flatMap((_, index) => {
    const first = words.slice(0, index + 1).join(' ');
    return listLineBreaks(words.slice(index + 1), count - 1).map((otherLines) => [first, ...otherLines]);
  });
}

/**
 * Draws a title in one to four lines that fill `width`, unless they would be taller than `maxHeight`. With `stacked`,
 * shorter lines get larger letters, as on painted film posters.
 * @returns {{ markup: string, height: number }} the top left corner of `markup` is at (0, 0)
 */
export function layOutTitle(text, options) {
  const words = text.split(' ');
  const layouts = [1, 2, 3, 4]
    .filter((count) => count <= words.length)
    .flatMap((count) => listLineBreaks(words, count))
    .map((lines) => layOutLines(lines, options));
  return layouts.reduce((best, layout) => (layout.score > best.score ? layout : best));
}

function layOutLines(
  lines,
  { font, width, maxHeight, stacked = false, spacing = 0, leading = 0.16, align = 'middle' },
) {
  const outlines = lines.map((text) => outlineText(text, { font, size: 100, spacing }));
  const widest = Math.max(...outlines.map((outline) => outline.width));
  const scales = outlines.map(
    (outline) => width / (stacked ? Math.min(widest, Math.max(outline.width, widest / 2.6)) : widest),
  );
  const heights = outlines.map((outline, index) => outline.height * scales[index]);
  const gap = Math.min(...heights) * leading + 2;
  const lineOffsets = outlines
    .slice(1)
    .map((next, i) => (outlines[i].y + outlines[i].height) * scales[i] - next.y * scales[i + 1]);
  let baseline = -outlines[0].y * scales[0];
  const tops = outlines.map((outline, index) => {
    const top = baseline + outline.y * scales[index];
    // Lines of the same size must be evenly spaced, whether or not they have descenders.
    baseline += gap + (stacked ? lineOffsets[index] : Math.max(...lineOffsets));
    return top;
  });
  const totalHeight = tops.at(-1) + heights.at(-1);
  const fitScale = Math.min(1, maxHeight / totalHeight);

  const markup = outlines.map((outline, index) => {
    const scale = scales[index] * fitScale;
    const freeWidth = width - outline.width * scale;
    return drawOutline(outline, align === 'start' ? 0 : freeWidth / 2, tops[index] * fitScale, scale);
  });
  // More ink improves a layout's score. Small letters and very uneven lines reduce it.
  const widths = outlines.map((outline, index) => outline.width * scales[index]);
  const evenness = Math.min(1, (3 * Math.min(...widths)) / Math.max(...widths));
  const ink = outlines.reduce(
    (sum, outline, index) => sum + outline.width * outline.height * (scales[index] * fitScale) ** 2,
    0,
  );
  return {
    markup: markup.join(''),
    height: totalHeight * fitScale,
    score: ink * evenness * Math.min(...heights.map((lineHeight) => lineHeight * fitScale)) ** 0.5,
  };
}
