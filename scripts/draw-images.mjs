// Draws the app's images: node scripts/draw-images.mjs [name ...] [--sheet file.png]
// Without names, it draws all of them. With --sheet, it saves a contact sheet instead, without launcher images.
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { chromium } from '@playwright/test';
import { ensureBrowser } from './chromium.mjs';
import { backgroundImages } from './images/backgrounds.mjs';
import { brandImages, launcherImages } from './images/brand.mjs';
import { controlImages } from './images/controls.mjs';
import { iconImages } from './images/icons.mjs';
import { illustrations } from './images/illustrations.mjs';
import { tileImages } from './images/tiles.mjs';

const ASSETS_URL = new URL('../src/assets/', import.meta.url);
const FONT_DATA = readFileSync(
  new URL(
    '../node_modules/@expo-google-fonts/montserrat/800ExtraBold/Montserrat_800ExtraBold.ttf',
    import.meta.url,
  ),
).toString('base64');
const FONT_STYLE_TAG = `<style>@font-face{font-family:Montserrat;font-weight:800;src:url(data:font/ttf;base64,${FONT_DATA})}</style>`;

const imageGroups = {
  backgrounds: backgroundImages,
  brand: brandImages,
  illustrations,
  tiles: tileImages,
  controls: controlImages,
  icons: iconImages,
};

const args = process.argv.slice(2);
const sheetIndex = args.indexOf('--sheet');
const sheetFile = sheetIndex < 0 ? undefined : args.splice(sheetIndex, 2)[1];
const isSelected = ([name]) => !args.length || args.includes(name);

const toDataUrl = (svg) =>
  `data:image/svg+xml;base64,${Buffer.from(svg.includes('<text') ? svg.replace('<defs>', `<defs>${FONT_STYLE_TAG}`) : svg).toString('base64')}`;

/** Runs in the browser. Returns the image file in Base64. */
async function renderInPage({ src, width, height, type, quality }) {
  const image = new Image(width, height);
  image.src = src;
  await image.decode();
  const canvas = Object.assign(document.createElement('canvas'), { width, height });
  canvas.getContext('2d').drawImage(image, 0, 0, width, height);
  return canvas.toDataURL(type, quality).split(',')[1];
}

async function renderImage(page, { svg, width, height, scale = 3, format = 'webp', quality }) {
  const size = { width: Math.round(width * scale), height: Math.round(height * scale) };
  // Small images are lossless, because they need sharp edges and are tiny anyway.
  const defaultQuality = size.width * size.height < 40_000 ? 1 : 0.9;
  return Buffer.from(
    await page.evaluate(renderInPage, {
      src: toDataUrl(svg),
      ...size,
      type: `image/${format}`,
      quality: quality ?? defaultQuality,
    }),
    'base64',
  );
}

const createContactSheet = () =>
  `<style>body{margin:0;padding:24px;width:1360px;background:#100721;color:#a89abf;font:11px sans-serif}
  h2{color:#fff;margin:28px 0 12px}main{display:flex;flex-wrap:wrap;gap:18px 14px;align-items:end}
  figure{margin:0;text-align:center;min-width:74px}img{display:block;margin:0 auto 6px}</style>` +
  Object.entries(imageGroups)
    .map(([groupName, images]) => {
      const figures = Object.entries(images)
        .filter(isSelected)
        .map(
          ([name, { svg, width, height, previewBackground = 'none' }]) =>
            `<figure><img src="${toDataUrl(svg)}" width="${width}" height="${height}" style="background:${previewBackground}">${name}</figure>`,
        );
      return figures.length ? `<h2>${groupName}</h2><main>${figures.join('')}</main>` : '';
    })
    .join('');

const launchOptions = await ensureBrowser();
const browser = await chromium.launch(launchOptions);
try {
  const page = await browser.newPage({ deviceScaleFactor: 2 });
  if (sheetFile) {
    await page.setContent(createContactSheet());
    await page.evaluate(() => Promise.all([...document.images].map((image) => image.decode())));
    await page.screenshot({ path: sheetFile, fullPage: true });
  } else {
    mkdirSync(new URL('images/', ASSETS_URL), { recursive: true });
    mkdirSync(new URL('launcher/', ASSETS_URL), { recursive: true });
    const images = Object.values(imageGroups).flatMap((group) => Object.entries(group));
    for (const [name, image] of images.filter(isSelected)) {
      const { scale = 3, format = 'webp' } = image;
      const suffix = scale === 1 ? '' : `@${scale}x`;
      writeFileSync(new URL(`images/${name}${suffix}.${format}`, ASSETS_URL), await renderImage(page, image));
    }
    for (const [name, image] of Object.entries(launcherImages).filter(isSelected)) {
      writeFileSync(
        new URL(`launcher/${name}.png`, ASSETS_URL),
        await renderImage(page, { ...image, format: 'png' }),
      );
    }
  }
} finally {
  await browser.close();
}
