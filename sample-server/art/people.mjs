import { createRandom } from '../catalogue/random.mjs';
import { PALETTES, pickPalette } from './palettes.mjs';
import { drawBust, getLooks } from './portraits.mjs';
import { createSvg } from './svg.mjs';

export function drawHeadshot(person) {
  const random = createRandom(`headshot of ${person.name}`);
  const palette =
    PALETTES[random.pick(['dawn', 'teal', 'rose', 'gold', 'violet', 'mustard', 'sea', 'steel', 'neon'])];
  const id = 'h';
  return createSvg(
    400,
    400,
    `<linearGradient id="bg" x2=".4" y2="1"><stop stop-color="${palette.sky[1]}"/><stop offset="1" stop-color="${palette.sky[2]}"/></linearGradient><rect width="400" height="400" fill="url(#bg)"/>
<circle cx="200" cy="190" r="150" fill="${palette.sun}" opacity=".28"/><g transform="translate(200 168) scale(1.320)">${drawBust(getLooks(person), { id, light: palette.sun, dark: palette.land[2], shadeOpacity: 0.32 })}</g>`,
  );
}

/** Draws the person from the headshot in different clothes and lighting. Odd-numbered photos are landscape. */
export function drawPhoto(person, number) {
  const random = createRandom(`photo ${number} of ${person.name}`);
  const palette = pickPalette(`${person.name} ${number}`);
  const isLandscape = number % 2 === 1;
  const [width, height] = isLandscape ? [800, 584] : [440, 600];
  const { dress, cloth, trim, turn } = getLooks({ ...person, name: `${person.name} ${number}` });
  const looks = { ...getLooks(person), cloth, trim, turn, dress };
  const centreX = width * (isLandscape ? random.between(0.32, 0.68) : 0.5);
  const lightSpots = Array.from({ length: 9 }, () => {
    const size = random.integer(14, 70);
    return `<circle cx="${random.integer(0, width)}" cy="${random.integer(0, height * 0.7)}" r="${size}" opacity="${(12 / (size + 20)).toFixed(2)}"/>`;
  });
  return createSvg(
    width,
    height,
    `<linearGradient id="bg" x2=".3" y2="1"><stop stop-color="${palette.sky[0]}"/><stop offset=".6" stop-color="${palette.sky[1]}"/><stop offset="1" stop-color="${palette.sky[2]}"/></linearGradient><rect width="${width}" height="${height}" fill="url(#bg)"/>
<g fill="${palette.sun}">${lightSpots.join('')}</g><path d="M0 ${height * 0.8}Q${width / 2} ${height * 0.7} ${width} ${height * 0.82}V${height}H0Z" fill="${palette.land[1]}"/>
<g transform="translate(${centreX} ${height * 0.4}) scale(${random.between(1.5, 2).toFixed(2)})">${drawBust(looks, { id: 'p', light: palette.sun, dark: palette.land[2], lightSide: random.pick(['left', 'right']), shadeOpacity: 0.38 })}</g>`,
  );
}
