import { layOutTitle } from './lettering.mjs';
import { createSvg } from './svg.mjs';

/** Draws a wide tile. Some screens crop it to a circle, so the name is small enough to fit into the circle. */
export function drawServiceLogo({ name, logo }) {
  const [from, to] = logo.colours;
  const nameText = layOutTitle(name, { font: logo.font, width: 144, maxHeight: 84, leading: 0.2 });
  return createSvg(
    300,
    170,
    `<linearGradient id="g" x2="1" y2="1"><stop stop-color="${from}"/><stop offset=".62" stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient>
<rect width="300" height="170" fill="url(#g)"/><circle cx="266" cy="160" r="88" fill="${to}" opacity=".4"/><circle cx="282" cy="172" r="56" fill="${to}" opacity=".65"/>
<g fill="#fff" transform="translate(78 ${85 - nameText.height / 2})">${nameText.markup}</g>`,
  );
}

const PUBLISHERS_BY_CODE = {
  OTT: { name: 'strimzo', background: '#2A1454', textColour: '#29F87E', font: 'plain' },
  MR: { name: 'Masala Reel', background: '#C2185B', textColour: '#FFE082', font: 'script' },
  DQ: { name: 'Daily Quill', background: '#F5F1E6', textColour: '#1B1B1B', font: 'elegant' },
  KX: { name: 'Kolvar Express', background: '#0B3C6F', textColour: '#FFFFFF', font: 'narrow' },
  SA: { name: 'Screen Almanac', background: '#111111', textColour: '#F2C14E', font: 'roman' },
};

export function drawPublisherLogo(code) {
  const { name, background, textColour, font } = PUBLISHERS_BY_CODE[code];
  const nameText = layOutTitle(name, { font, width: 128, maxHeight: 100 });
  return createSvg(
    160,
    160,
    `<rect width="160" height="160" rx="38" fill="${background}"/><g fill="${textColour}" transform="translate(16 ${80 - nameText.height / 2})">${nameText.markup}</g>`,
  );
}
export const isPublisher = (code) => code in PUBLISHERS_BY_CODE;
