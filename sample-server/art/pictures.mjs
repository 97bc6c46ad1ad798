import sharp from 'sharp';
import { reply } from '../http/router.mjs';
import { chanceFor } from '../catalogue/random.mjs';

const picture =
  (width, height) =>
  async ({ params }) => {
    const chance = chanceFor(params.file);
    const hue = chance.whole(0, 360);
    const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}"><rect width="100%" height="100%" fill="hsl(${hue} 50% 30%)"/></svg>`;
    return reply(200, await sharp(Buffer.from(svg)).webp().toBuffer(), { 'Content-Type': 'image/webp' });
  };
export const pictureRoutes = {
  'GET images/:kind/:file': picture(300, 450),
};
