// Drawing tools shared by all pictures, so that they look consistent.

export const ink = {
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

/** Stores a definition and returns a reference to it. The same markup gets the same reference. */
function define(markup) {
  if (!definitions.has(markup)) definitions.set(markup, `d${definitions.size}`);
  return `url(#${definitions.get(markup)})`;
}

const stops = (colors) =>
  colors
    .map((entry, index) => {
      const [color, opacity = 1, at = index / (colors.length - 1)] = [entry].flat();
      return `<stop offset="${at}" stop-color="${color}" stop-opacity="${opacity}"/>`;
    })
    .join('');

/** A color is a string, or [color, opacity, position]. The angle is 0 from left to right, and 90 from top to bottom. */
export function linear(colors, angle = 90) {
  const [x, y] = [Math.cos((angle * Math.PI) / 180) / 2, Math.sin((angle * Math.PI) / 180) / 2];
  const line = `x1="${0.5 - x}" y1="${0.5 - y}" x2="${0.5 + x}" y2="${0.5 + y}"`;
  return define(`<linearGradient ID ${line}>${stops(colors)}</linearGradient>`);
}

/** Uses the drawing's own coordinates, for shapes whose stroke is part of the gradient. */
export const linearAcross = (colors, [x1, y1, x2, y2]) =>
  define(
    `<linearGradient ID gradientUnits="userSpaceOnUse" x1="${x1}" y1="${y1}" x2="${x2}" y2="${y2}">${stops(colors)}</linearGradient>`,
  );

export const radial = (colors, [cx, cy, r] = [0.5, 0.5, 0.5]) =>
  define(`<radialGradient ID cx="${cx}" cy="${cy}" r="${r}">${stops(colors)}</radialGradient>`);

export const blur = (amount) =>
  define(
    `<filter ID x="-100%" y="-100%" width="300%" height="300%"><feGaussianBlur stdDeviation="${amount}"/></filter>`,
  );

export const clip = (shape) => define(`<clipPath ID>${shape}</clipPath>`);

export const mask = (shape) =>
  define(
    `<mask ID maskUnits="userSpaceOnUse" x="-2000" y="-2000" width="5000" height="5000">${shape}</mask>`,
  );

/** Makes a picture from a drawing and the definitions that it uses. */
export function picture(width, height, body, { viewBox = [0, 0, width, height], ...output } = {}) {
  const used = new Map();
  const collect = (markup) => {
    for (const [, id] of markup.matchAll(/url\(#(d\d+)\)/g)) {
      if (used.has(id)) continue;
      const definition = [...definitions].find(([, name]) => name === id)[0].replace(' ID', ` id="${id}"`);
      used.set(id, definition);
      collect(definition);
    }
  };
  collect(body);
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="${viewBox.join(' ')}" preserveAspectRatio="none"><defs>${[...used.values()].join('')}</defs>${body}</svg>`;
  return { width, height, svg, ...output };
}

export const place = (x, y, body, { scale = 1, turn = 0, opacity = 1 } = {}) =>
  `<g transform="translate(${x} ${y}) rotate(${turn}) scale(${scale})" opacity="${opacity}">${body}</g>`;

export const circle = (x, y, r, fill, more = '') =>
  `<circle cx="${x}" cy="${y}" r="${r}" fill="${fill}" ${more}/>`;

export const box = (x, y, width, height, r, fill, more = '') =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${r}" fill="${fill}" ${more}/>`;

export const path = (d, fill = 'none', more = '') => `<path d="${d}" fill="${fill}" ${more}/>`;

export const stroke = (color, width, more = '') =>
  `stroke="${color}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round" ${more}`;

/** Soft light of one color that fades out. */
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

export const shadow = (x, y, rx, ry, strength = 0.45) =>
  `<ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}" fill="${radial([
    ['#05010d', strength, 0],
    ['#05010d', strength * 0.6, 0.5],
    ['#05010d', 0, 1],
  ])}"/>`;
