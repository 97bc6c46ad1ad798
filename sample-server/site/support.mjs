import { plans } from '../catalogue/plans.mjs';
import { plain, webPage } from './webPage.mjs';

const SAMPLE =
  'Strimzo is shown here with invented titles, people and offers. Nothing is sold, and nobody is charged.';

/** The heading, then pairs of a question and its answer. */
const PAGES = {
  faq: [
    'Questions and answers',
    [
      'Which services come with a plan?',
      plans
        .map(({ name, providers }) => `${name}: ${providers.map((one) => one.name).join(', ')}`)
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
    ['This site', SAMPLE],
  ],
  privacy: [
    'Privacy policy',
    [
      'What is kept',
      'Your phone number or email address, what you like, save and hide, and how far you have watched. It is used to recommend titles to you.',
    ],
    ['For how long', 'Until you delete your account.'],
    ['This site', SAMPLE],
  ],
  terms: [
    'Terms & conditions',
    ['Plans', 'A plan runs for the period shown when you buy it. You can turn off renewal in the app.'],
    ['This site', SAMPLE],
  ],
  agreement: [
    'Subscriber agreement',
    ['Your plan', 'You may share it with friends and family, on up to two devices.'],
    ['This site', SAMPLE],
  ],
  contact: ['Contact us', ['By e-mail', 'help@strimzo.example'], ['This site', SAMPLE]],
};

export function supportPage(name) {
  if (!Object.hasOwn(PAGES, name)) return undefined;
  const [heading, ...parts] = PAGES[name];
  const text = parts.map(([question, answer]) => `<h2>${plain(question)}</h2><p>${plain(answer)}</p>`);
  return webPage(heading, `<h1>${plain(heading)}</h1>${text.join('')}`);
}
