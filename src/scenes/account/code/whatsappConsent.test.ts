import { afterAll, expect, test } from 'vitest';
import { startTestServer } from '@/api/testServer';

const server = await startTestServer();
const { checkIfConsentUndecided, saveWhatsappConsent, fetchWhatsappConsent } =
  await import('./whatsappConsent');
afterAll(() => server.close());

test('waits for a save in progress before fetching the choice', async () => {
  let isOn = false;
  server.respondWith(({ url, text }) => {
    if (url.includes('ConsentStatus?') && !text) return { body: { whatsAppNotification: isOn } };
    setTimeout(() => (isOn = true), 90);
    return { body: { status: 'success' }, delay: 100 };
  });
  const save = saveWhatsappConsent('kx-7', true);
  expect(await fetchWhatsappConsent()).toBe(true);
  expect(await save).toBe(true);
});

test.each([
  ['has never chosen if the server sends no choice', { body: { whatsAppNotification: null } }, true],
  ['has never chosen if the server has no record of them', { status: 404 }, true],
  ['has chosen if they declined alerts', { body: { whatsAppNotification: false } }, false],
  ['may have chosen if the server is down', { status: 503 }, false],
])('assumes that the user %s', async (_case, response, hasNeverChosen) => {
  server.respondWith(response);
  expect(await checkIfConsentUndecided('kx-7')).toBe(hasNeverChosen);
});

test.each([
  ['Success', 'saved'],
  ['OK', 'saved'],
  ['refused', 'not saved'],
])('after a response with the status "%s", treats the choice as %s', async (status, outcome) => {
  server.respondWith({ body: { status } });
  expect(await saveWhatsappConsent('kx-7', true)).toBe(outcome === 'saved');
});
