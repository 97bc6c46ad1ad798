import { reply } from './http/router.mjs';

/** A plain page for every address outside the app, so that a link has somewhere to lead. */
const outsidePage = ({ path }) => {
  const words = path
    .split('/')
    .slice(1)
    .join(' · ')
    .replace(/-/g, ' ')
    .replace(/[<>&"]/g, '');
  const html = `<!doctype html><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>${words || 'Strimzo'}</title>
<body style="margin:0;min-height:100vh;display:grid;place-items:center;background:#100721;color:#fff;font:18px/1.5 system-ui">
<main style="padding:32px;text-align:center;overflow-wrap:anywhere"><h1 style="font-size:22px">${words || 'Strimzo'}</h1>
<p style="color:#8d7caa">This page lies outside the app.</p></main>`;
  return reply(200, html, { 'Content-Type': 'text/html; charset=utf-8' });
};

/** The smaller services that the app talks to, and the web site that its links lead to. */
export const neighbourRoutes = {
  'GET geo': () => ({ region: 'KA', regionName: 'Karnataka', country: 'India', countryCode: 'IN' }),
  'GET subscription/api/v2.1/web/plansubscribe/geoLocationCheck': () => ({
    data: { planPurchaseAllowed: true, message: '' },
  }),
  'GET site/*': outsidePage,
  'GET store/*': outsidePage,
};
