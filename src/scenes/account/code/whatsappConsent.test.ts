import { afterAll, expect, test } from 'vitest';
import { startTestServer } from '@/api/testServer';

const server = await startTestServer();
const { hasNeverChosenConsent, saveWhatsappConsent, fetchWhatsappConsent } =
  await import('./whatsappConsent');
afterAll(() => server.close());

test('waits for a choice that is still being saved', async () => {
  let isOn = false;
  server.answer(({ url, text }) => {
    if (url.includes('ConsentStatus?') && !text) return { body: { whatsAppNotification: isOn } };
    setTimeout(() => (isOn = true), 90);
    return { body: { status: 'success' }, delay: 100 };
  });
  const save = saveWhatsappConsent('kx-7', true);
  expect(await fetchWhatsappConsent()).toBe(true);
  expect(await save).toBe(true);
});

test.each([
  ['names no choice', { body: { whatsAppNotification: null } }, true],
  ['does not know them', { status: 404 }, true],
  ['knows that they want none', { body: { whatsAppNotification: false } }, false],
  ['is down', { status: 503 }, false],
])('knows whether the user has yet to choose when the server %s', async (_what, answer, isOpen) => {
  server.answer(answer);
  expect(await hasNeverChosenConsent('kx-7')).toBe(isOpen);
});

test.each([
  ['Success', true],
  ['OK', true],
  ['refused', false],
])('tells from the answer "%s" whether a choice was saved', async (status, isSaved) => {
  server.answer({ body: { status } });
  expect(await saveWhatsappConsent('kx-7', true)).toBe(isSaved);
});
