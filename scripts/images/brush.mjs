// Drawing functions that all images share. Functions for shapes return SVG markup, and `stroke` returns attributes for
// shapes. Functions for gradients, masks and filters store a definition, and return a reference to use in the markup.
// `image` adds the definitions that the markup refers to.

export const palette = {
  night: '#100721',
  dusk: '#1E0B40',
  plum: '#2E1E65',
  violet: '#7A3FF2',
  muted: '#A89ABF',
  lilac: '#D6C6F4',
  white: '#FFFFFF',
  pink: '#FC4678',
  rose: '#EC3E6D',
  green: '#03F87E',
  cream: '#FFF3D6',
  butter: '#FFC861',
  black: '#010203',
  red: '#FF5A5A',
};

const definitions = new Map();

/**
 * Stores a definition and returns a reference to it. The same markup gets the same reference. `image` replaces `ID`
 * with the definition's ID.
 */
function define(markup) {
  if (!definitions.has(markup)) definitions.set(markup, `d${definitions.size}`);
  return `url(#${definitions.get(markup)})`;
}

const createStops = (colors) =>
  colors
    .map((stop, index) => {
      const [color, opacity = 1, offset = index / (colors.length - 1)] = [stop].flat();
      return `<stop offset="${offset}" stop-color="${color}" stop-opacity="${opacity}"/>`;
    })
    .join('');

/**
 * A gradient across the whole shape. A colour is a string, or [colour, opacity, position]. The angle is 0 from left to
 * right, and 90 from top to bottom.
 */
export function linear(colors, angle = 90) {
  const [dx, dy] = [Math.cos((angle * Math.PI) / 180) / 2, Math.sin((angle * Math.PI) / 180) / 2];
  const line = `x1="${0.5 - dx}" y1="${0.5 - dy}" x2="${0.5 + dx}" y2="${0.5 + dy}"`;
  return define(`<linearGradient ID ${line}>${createStops(colors)}</linearGradient>`);
}

/** A gradient between two points of the drawing, for shapes with a thick stroke. `linear` ignores the stroke. */
export const linearBetween = (colors, [x1, y1, x2, y2]) =>
  define(
    `<linearGradient ID gradientUnits="userSpaceOnUse" x1="${x1}" y1="${y1}" x2="${x2}" y2="${y2}">${createStops(colors)}</linearGradient>`,
  );

export const radial = (colors, [cx, cy, r] = [0.5, 0.5, 0.5]) =>
  define(`<radialGradient ID cx="${cx}" cy="${cy}" r="${r}">${createStops(colors)}</radialGradient>`);

export const blur = (amount) =>
  define(
    `<filter ID x="-100%" y="-100%" width="300%" height="300%"><feGaussianBlur stdDeviation="${amount}"/></filter>`,
  );

export const clip = (shape) => define(`<clipPath ID>${shape}</clipPath>`);

export const mask = (shape) =>
  define(
    `<mask ID maskUnits="userSpaceOnUse" x="-2000" y="-2000" width="5000" height="5000">${shape}</mask>`,
  );

/**
 * Creates an image from SVG markup. `options` can set the scale, format and quality of the image file. By
 * default, it's a WebP at three times the given size.
 */
export function image(width, height, body, { viewBox = [0, 0, width, height], ...options } = {}) {
  const usedDefinitions = new Map();
  const collectDefinitions = (markup) => {
    for (const [, id] of markup.matchAll(/url\(#(d\d+)\)/g)) {
      if (usedDefinitions.has(id)) continue;
      const definition = [...definitions]
        .find(([, definedId]) => definedId === id)[0]
        .replace(' ID', ` id="${id}"`);
      usedDefinitions.set(id, definition);
      collectDefinitions(definition);
    }
  };
  collectDefinitions(body);
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="${viewBox.join(' ')}" preserveAspectRatio="none"><defs>${[...usedDefinitions.values()].join('')}</defs>${body}</svg>`;
  return { width, height, svg, ...options };
}

export const place = (x, y, body, { scale = 1, rotation = 0, opacity = 1 } = {}) =>
  `<g transform="translate(${x} ${y}) rotate(${rotation}) scale(${scale})" opacity="${opacity}">${body}</g>`;

export const circle = (x, y, r, fill, attributes = '') =>
  `<circle cx="${x}" cy="${y}" r="${r}" fill="${fill}" ${attributes}/>`;

export const box = (x, y, width, height, r, fill, attributes = '') =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${r}" fill="${fill}" ${attributes}/>`;

export const path = (d, fill = 'none', attributes = '') => `<path d="${d}" fill="${fill}" ${attributes}/>`;

export const stroke = (color, width, attributes = '') =>
  `stroke="${color}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round" ${attributes}`;

export const glow = (x, y, r, color, strength = 0.5) =>
  circle(
    x,
    y,
    r,
    radial([
      [color, strength, 0],
      [color, strength * 0.92, 0.15],
      [color, strength * 0.72, 0.3],
      [color, strength * 0.4, 0.5],
      [color, strength * 0.15, 0.7],
      [color, strength * 0.04, 0.86],
      [color, 0, 1],
    ]),
  );

/** The soft shadow below an object that stands on the ground. */
export const shadow = (x, y, rx, ry, strength = 0.45) =>
  `<ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}" fill="${radial([
    ['#05010d', strength, 0],
    ['#05010d', strength * 0.6, 0.5],
    ['#05010d', 0, 1],
  ])}"/>`;
