import { afterAll, expect, test } from 'vitest';
import { startTestServer } from '@/api/testServer';

const server = await startTestServer();
const { saveWhatsappConsent, whatsappConsent } = await import('./whatsappConsent');
afterAll(() => server.close());

test('whoever comes back before their choice has arrived sees it all the same', async () => {
  let isOn = false;
  server.answer(({ url, text }) => {
    if (url.includes('ConsentStatus?') && !text) return { body: { whatsAppNotification: isOn } };
    setTimeout(() => (isOn = true), 90);
    return { body: { status: 'success' }, delay: 100 };
  });
  const save = saveWhatsappConsent('kx-7', true);
  expect(await whatsappConsent()).toBe(true);
  expect(await save).toBe(true);
});
