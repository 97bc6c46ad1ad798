import { afterAll, expect, test } from 'vitest';
import { startTestServer } from '@/api/testServer';

const server = await startTestServer();
const { hasNeverChosenConsent, saveWhatsappConsent, fetchWhatsappConsent } =
  await import('./whatsappConsent');
afterAll(() => server.close());

test('waits for a save in progress before it fetches the choice', async () => {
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
  ['the server has no choice', { body: { whatsAppNotification: null } }, true],
  ["the server doesn't know the user", { status: 404 }, true],
  ['the user has declined alerts', { body: { whatsAppNotification: false } }, false],
  ['the server is down', { status: 503 }, false],
])('detects whether the user has never chosen: %s', async (_case, response, hasNeverChosen) => {
  server.respondWith(response);
  expect(await hasNeverChosenConsent('kx-7')).toBe(hasNeverChosen);
});

test.each([
  ['Success', true],
  ['OK', true],
  ['refused', false],
])('detects from the status "%s" whether a choice was saved', async (status, isSaved) => {
  server.respondWith({ body: { status } });
  expect(await saveWhatsappConsent('kx-7', true)).toBe(isSaved);
});
