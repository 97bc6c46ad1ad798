import { afterEach, expect, test, vi } from 'vitest';
import { resolveUrl } from './config';

afterEach(() => {
  vi.unstubAllEnvs();
  vi.unstubAllGlobals();
});

// Browsers must ignore the server address, because it may be one that only an emulator can reach.
test.each([
  ["adds the page's origin to a path", '/content/', `${window.location.origin}/content/`],
  ['keeps a full URL', 'https://api.example/', 'https://api.example/'],
  ['returns an empty string for a missing setting', undefined, ''],
])('in browsers, %s', (_case, setting, expected) => {
  vi.stubEnv('EXPO_PUBLIC_SERVER_ADDRESS', 'http://10.0.2.2:4100');
  expect(resolveUrl(setting)).toBe(expected);
});

test.each([
  ['adds the server address to a path', '/content/', 'http://10.0.2.2:4100', 'http://10.0.2.2:4100/content/'],
  [
    "doesn't double the slash between the server address and a path",
    '/content/',
    'http://10.0.2.2:4100/',
    'http://10.0.2.2:4100/content/',
  ],
  ['keeps a full URL', 'https://api.example/', 'http://10.0.2.2:4100', 'https://api.example/'],
])('on phones, %s', (_case, setting, server, expected) => {
  vi.stubGlobal('location', undefined);
  vi.stubEnv('EXPO_PUBLIC_SERVER_ADDRESS', server);
  expect(resolveUrl(setting)).toBe(expected);
});

test.each(['https://own.example/a', 'https://own.example/a/'])(
  'adds or removes the trailing slash of each base URL as needed: %s',
  async (setting) => {
    const expected = {
      APP_API_URL: 'https://own.example/a/',
      IMAGE_HOST_URL: 'https://own.example/a/',
      SSO_API_URL: 'https://own.example/a',
      WEB_APP_BASE_URL: 'https://own.example/a',
      WEB_SITE_ROOT: 'https://own.example/a/',
    };
    for (const name of Object.keys(expected)) vi.stubEnv(`EXPO_PUBLIC_${name}`, setting);
    vi.resetModules();
    expect((await import('./config')).config).toMatchObject(expected);
  },
);
