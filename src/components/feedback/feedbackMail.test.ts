import { beforeEach, expect, test, vi } from 'vitest';
import { actionDispatch } from '@/context-store/contextStore';
import { setLoginSuccessData } from '@/store/actions/user';
import { store } from '@/store/store';
import { composeMail } from '@/platform/mail';
import { onFlashMessage } from '@/utils/flashMessages';
import { composeFeedbackMail } from './feedbackMail';

vi.mock('@/platform/locale', () => ({ getDeviceLanguageTag: () => 'en-IN', getDeviceRegion: () => 'IN' }));
vi.mock('@/platform/mail', { spy: true });
beforeEach(() => {
  window.device.mails.length = 0;
});

async function composeAndReadMail(options: Parameters<typeof composeFeedbackMail>[0]) {
  void composeFeedbackMail(options);
  await expect.poll(() => window.device.mails.length).toBe(1);
  const { pathname, searchParams } = new URL(window.device.mails[0]);
  return {
    to: decodeURIComponent(pathname),
    subject: searchParams.get('subject'),
    lines: searchParams.get('body')!.split('\n'),
  };
}
const NOTICE = '--Please do not edit anything below this line to help us serve you better--';

test("describes the phone and the page in a guest's mail, without personal details", async () => {
  const { to, subject, lines } = await composeAndReadMail({ isProblemReport: false });
  expect(to).toBe('help@strimzo.example');
  expect(subject).toBe('Strimzo app - share feedback - android - Browser');
  expect(lines.slice(0, 6)).toEqual([
    '<Please type your feedback here>',
    '',
    '-'.repeat(77),
    `${NOTICE}   `,
    ' '.repeat(10),
    ' '.repeat(6),
  ]);
  expect(lines[6]).toMatch(/^Device Id: \w+$/);
  expect(lines[8]).toBe('Page Name: Settings');
  expect(lines.at(-1)).toBe('App Region: IN');
  expect(lines.join()).not.toMatch(/Phone Number|Email Id|User Id|undefined|NaN/);
});

test("includes the user's details and the title in a problem report", async () => {
  store.dispatch(setLoginSuccessData({ loginType: 'kxsso', userId: 'kx-7' }));
  actionDispatch('STORE_USER_INFORMATION', { userNumber: '919800000001' });
  const title = { content_type: 'web-series', strimzo_id: 's1', name: 'Bread & Butter + Jam' };
  const { subject, lines } = await composeAndReadMail({ title, isProblemReport: true });
  expect(subject).toBe('Strimzo app - report problem - android - Browser');
  expect(lines.slice(3, 11)).toEqual([
    `${NOTICE}    `,
    ' '.repeat(6),
    'Phone Number: 919800000001',
    ' '.repeat(6),
    'Email Id: ',
    ' '.repeat(6),
    'User Id: kx-7',
    ' '.repeat(6),
  ]);
  expect(lines).toContain('Page Name: showdetails/s1/Bread & Butter + Jam');
});

test('shows the support address if there is no mail app', async () => {
  const onMessage = vi.fn();
  const unsubscribe = onFlashMessage(onMessage);
  vi.mocked(composeMail).mockRejectedValueOnce(new Error('No app for mailto:'));
  await composeFeedbackMail({ isProblemReport: false });
  unsubscribe();
  expect(onMessage).toHaveBeenCalledExactlyOnceWith({
    type: 'danger',
    message: 'No email app found. Please write to help@strimzo.example.',
  });
});
