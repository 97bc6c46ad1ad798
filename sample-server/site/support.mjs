import { plans } from '../catalogue/plans.mjs';
import { escapeHtml, renderPage } from './webPage.mjs';

const SAMPLE_NOTICE =
  'This is a demo of Strimzo with made-up titles, people and offers. Nothing is sold, and nobody is charged.';

/** Each page is a heading, followed by its sections. A section is a subheading and its text. */
const PAGES = {
  faq: [
    'Questions and answers',
    [
      'Which services come with a plan?',
      plans
        .map(({ name, providers }) => `${name}: ${providers.map((provider) => provider.name).join(', ')}`)
        .join('\n'),
    ],
    ['How many devices can I use?', 'Two at a time. You can see yours under “Manage Devices”.'],
    ['Can I change my plan?', 'Yes, at any time. The new one begins at once and the old one ends.'],
  ],
  about: [
    'About us',
    [
      'What shall we watch, and where?',
      'Strimzo tells you where to watch a title, and bundles several services in one plan.',
    ],
    ['This site', SAMPLE_NOTICE],
  ],
  privacy: [
    'Privacy policy',
    [
      'What we store',
      'Your phone number or email address, what you like, save and hide, and how far you have watched. We use this to recommend titles to you.',
    ],
    ['For how long', 'Until you delete your account.'],
    ['This site', SAMPLE_NOTICE],
  ],
  terms: [
    'Terms & conditions',
    ['Plans', 'A plan runs for the period shown when you buy it. You can turn off renewal in the app.'],
    ['This site', SAMPLE_NOTICE],
  ],
  agreement: [
    'Subscriber agreement',
    ['Your plan', 'You may share it with friends and family, on up to two devices.'],
    ['This site', SAMPLE_NOTICE],
  ],
  contact: ['Contact us', ['By email', 'help@strimzo.example'], ['This site', SAMPLE_NOTICE]],
};

export function renderSupportPage(name) {
  if (!Object.hasOwn(PAGES, name)) return undefined;
  const [heading, ...sections] = PAGES[name];
  const sectionMarkup = sections.map(
    ([subheading, text]) => `<h2>${escapeHtml(subheading)}</h2><p>${escapeHtml(text)}</p>`,
  );
  return renderPage(heading, `<h1>${escapeHtml(heading)}</h1>${sectionMarkup.join('')}`);
}
