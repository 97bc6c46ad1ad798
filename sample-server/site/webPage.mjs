import { reply } from '../http/router.mjs';

export const escapeHtml = (text) =>
  String(text ?? '')
    .replaceAll('&', '&amp;')
    .replaceAll('<', '&lt;')
    .replaceAll('"', '&quot;');

const FONT_FACES = ['400Regular', '600SemiBold'].map(
  (style) =>
    `@font-face { font-family: Plex; font-weight: ${parseInt(style)}; src: url(/media/fonts/${style}/IBMPlexSans_${style}.ttf); }`,
);

const STYLES = `${FONT_FACES.join('\n')}
* { box-sizing: border-box; }
html, button { text-rendering: geometricPrecision; }
body { margin: 0; background: #100721; color: #e9e4f5; font: 17px/1.6 Plex, system-ui, sans-serif; }
main { max-width: 680px; margin: auto; padding: 0 20px 48px; overflow-wrap: anywhere; }
h1 { margin: 20px 0 8px; color: #fff; font-size: 26px; line-height: 1.25; }
h2 { margin: 28px 0 6px; color: #fff; font-size: 19px; line-height: 1.3; }
p { margin: 10px 0; white-space: pre-line; }
a { color: #29f87e; }
small { color: #a89abf; font-size: 14px; }
img, video { display: block; width: 100%; margin: 8px 0; border-radius: 8px; }
figure { margin: 20px 0; }
.cover { width: calc(100% + 40px); margin: 0 -20px; border-radius: 0; }
.logo { width: 120px; margin-top: 20px; }
.entry { display: flex; gap: 16px; margin-top: 24px; }
.entry img { width: 96px; height: 144px; margin: 0; }
.entry h2 { margin-top: 0; }
button, .button { display: block; width: 100%; margin: 12px 0; padding: 12px 16px; border: 0; border-radius: 8px; background: #2b1259;
  color: #fff; font: inherit; text-align: center; text-decoration: none; cursor: pointer; }
.button { background: #29f87e; color: #100721; font-weight: 600; }`;

/** Returns a response with a web page. Escapes the title, but not `markup`: text in it must go through `escapeHtml`. */
export const renderPage = (title, markup) =>
  reply(
    200,
    `<!doctype html><html lang="en"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>${escapeHtml(title)}</title><style>${STYLES}</style><main>${markup}</main></html>`,
    { 'Content-Type': 'text/html; charset=utf-8' },
  );
