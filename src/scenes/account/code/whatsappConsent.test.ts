import { afterAll, expect, test } from 'vitest';
import { startTestServer } from '@/api/testServer';

const server = await startTestServer();
const { checkIfConsentUndecided, saveWhatsappConsent, fetchWhatsappConsent } =
  await import('./whatsappConsent');
afterAll(() => server.close());

test('waits until the choice about WhatsApp alerts is saved before fetching it', async () => {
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
  ["hasn't been made if the server sends none", { body: { whatsAppNotification: null } }, true],
  ["hasn't been made if the server doesn't know the user", { status: 404 }, true],
  ['has been made if the server sends "off"', { body: { whatsAppNotification: false } }, false],
  ['may have been made if the server is down', { status: 503 }, false],
])('the choice about WhatsApp alerts %s', async (_case, response, isUndecided) => {
  server.respondWith(response);
  expect(await checkIfConsentUndecided('kx-7')).toBe(isUndecided);
});

test.each([
  ['Success', 'saved'],
  ['OK', 'saved'],
  ['refused', 'not saved'],
])('the status "%s" means that the choice about WhatsApp alerts was %s', async (status, outcome) => {
  server.respondWith({ body: { status } });
  expect(await saveWhatsappConsent('kx-7', true)).toBe(outcome === 'saved');
});
