import { basename } from 'node:path';
import { expect, test as base, type Page } from '@playwright/test';
import { describeUndocumentedParts } from '../sample-server/documentedRequests.mjs';
import { startSampleServer } from '../sample-server/server.mjs';
import type { DeviceControls } from '../src/platform/browser/device';

/** A request as the sample server received it. Its path starts with the back end, as in "content/v3/mobile/genre". */
export type ReceivedRequest = {
  id: number;
  method: string;
  path: string;
  query: Record<string, string>;
  headers: Record<string, string>;
  body?: unknown;
  status?: number;
};

/** Replaces the server's normal response to matching requests. See sample-server/README.md. */
export type Override = {
  path: string;
  method?: string;
  query?: Record<string, string>;
  /** applies only to requests with this token */
  auth?: string;
  status?: number;
  body?: unknown;
  headers?: Record<string, string>;
  /** milliseconds */
  delay?: number;
  /** holds the response back until `release` */
  hold?: boolean;
  /** closes the connection without a response */
  drop?: boolean;
  /** how many requests get this response. By default, all of them do until `undo` */
  times?: number;
};

type CodeMessage = { to: string; purpose: string; code: string; text: string };

export class SampleServer {
  constructor(readonly url: string) {}

  /** Changes or reads the server's state. For the paths, see sample-server/README.md. */
  async control<Result>(method: string, path: string, body?: unknown): Promise<Result> {
    const response = await fetch(`${this.url}/control/${path}`, {
      method,
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify(body),
    });
    if (!response.ok) throw new Error(`${method} control/${path}: ${await response.text()}`);
    return response.status === 204 ? (undefined as Result) : response.json();
  }

  /** Overrides the response to matching requests until `undo`. Both `release` and `undo` let held requests continue. */
  async override(override: Override) {
    const { id } = await this.control<{ id: number }>('POST', 'overrides', override);
    return {
      release: () => this.control<void>('POST', `overrides/${id}/release`),
      undo: () => this.control<void>('DELETE', `overrides/${id}`),
    };
  }

  async getRequests(path?: string, method?: string): Promise<ReceivedRequest[]> {
    const filter = new URLSearchParams({ ...(path && { path }), ...(method && { method }) });
    return (await this.control<{ requests: ReceivedRequest[] }>('GET', `requests?${filter}`)).requests;
  }

  /** Returns the newest request to this path, or waits for one if there has been none since `clearRequests`. */
  async waitForRequestTo(path: string, method?: string): Promise<ReceivedRequest> {
    let newest: ReceivedRequest | undefined;
    await expect
      .poll(async () => (newest = (await this.getRequests(path, method)).at(-1)), {
        message: `requests ${path}`,
      })
      .toBeTruthy();
    return newest!;
  }

  /** Sends a GET request directly from the test, and returns the response body. */
  fetchResponseTo = async ({ path, query }: Pick<ReceivedRequest, 'path'> & Partial<ReceivedRequest>) =>
    (await fetch(`${this.url}/${path}?${new URLSearchParams(query)}`)).json();

  /** Returns the newest text message or email with a code, or waits for one. Without a purpose, any code will do. */
  async waitForCodeMessage(purpose?: string): Promise<CodeMessage> {
    let newest: CodeMessage | undefined;
    const findNewest = async () => {
      const { messages } = await this.control<{ messages: CodeMessage[] }>('GET', 'sms');
      return (newest = messages.findLast((message) => !purpose || message.purpose === purpose));
    };
    await expect.poll(findNewest, { message: 'sends a code' }).toBeTruthy();
    return newest!;
  }

  clearRequests = () => this.control<void>('DELETE', 'requests');
}

/**
 * Runs a function on `window.device` in the page: `device((phone) => phone.backKey.press())`. The function runs in the
 * browser, so it can't access the test's variables. If it needs one, pass the value as the second argument.
 */
export type RunOnDevice = <Result, Value = undefined>(
  run: (phone: DeviceControls, value: Value) => Result,
  value?: Value,
) => Promise<Awaited<Result>>;

const createDeviceRunner =
  (page: Page): RunOnDevice =>
  async (run, value) => {
    const phone = await page.evaluateHandle(() => window.device);
    return phone.evaluate(run as never, value) as never;
  };

async function preparePage(page: Page, entry: string, hasRequestTimeouts: boolean) {
  if (entry) await page.addInitScript((name) => (window.strimzoPage = name), basename(entry));
  if (!hasRequestTimeouts) await disableRequestTimeouts(page);
  await spaceOutClicks(page);
}

export type Fixtures = {
  /** A file in `e2e/pages` whose `App` replaces the app's own, for example to open any page directly. */
  entry: string;
  /** Whether app requests time out. Off by default, as held responses may exceed the timeout on a busy machine. */
  hasRequestTimeouts: boolean;
  /** "alternative" uses other formats and status codes, and delays some changes. See sample-server/README.md. */
  serverVariant: 'default' | 'alternative';
  /** A second phone or tablet, with its own storage. */
  otherDevicePage: Page;
  /** Each test has its own server, so that tests can't affect each other. */
  server: SampleServer;
  /** The simulated phone around the app: back key, links, network, shares, analytics. */
  device: RunOnDevice;
  /** Errors in the browser's console. A test fails if any are left at the end, so it must remove those it expects. */
  consoleErrors: string[];
};

export const test = base.extend<Fixtures>({
  entry: ['', { option: true }],
  hasRequestTimeouts: [false, { option: true }],
  serverVariant: ['default', { option: true }],
  server: async ({ entry, serverVariant }, use) => {
    const webRoot = entry ? process.env.STRIMZO_PAGES_ROOT : process.env.STRIMZO_WEB_ROOT;
    if (!webRoot) throw new Error('The pages of e2e/pages could not be built; the reason is above.');
    const undocumentedRequests = new Set<string>();
    const onRequest = (request: ReceivedRequest) => {
      // Skip the tests' own requests, which have no browser user agent.
      const undocumentedParts =
        request.headers['user-agent']?.includes('Mozilla') && describeUndocumentedParts(request);
      if (undocumentedParts) undocumentedRequests.add(undocumentedParts);
    };
    const server = await startSampleServer({ webRoot, variant: serverVariant, quiet: true, onRequest });
    await use(new SampleServer(server.url));
    await server.close();
    expect([...undocumentedRequests], 'app requests that docs/servers.md does not describe').toEqual([]);
  },
  baseURL: ({ server }, use) => use(server.url),
  page: async ({ page, entry, hasRequestTimeouts }, use) => {
    await preparePage(page, entry, hasRequestTimeouts);
    await use(page);
    // When the page closes, `page.route` handlers that are still running would fail.
    await page.unrouteAll({ behavior: 'ignoreErrors' });
  },
  otherDevicePage: async ({ browser, baseURL, entry, hasRequestTimeouts }, use) => {
    const context = await browser.newContext({ baseURL });
    const page = await context.newPage();
    await preparePage(page, entry, hasRequestTimeouts);
    await use(page);
    await context.close();
  },
  device: ({ page }, use) => use(createDeviceRunner(page)),
  consoleErrors: [
    async ({ page, serverVariant }, use) => {
      const errors: string[] = [];
      page.on('pageerror', (error) => errors.push(error.stack ?? error.message));
      page.on('console', (message) => {
        if (message.type() !== 'error') return;
        // Signing in loads the user's lists, and the server returns 404 for empty ones.
        if (/\/get-(watchlist|like|hidden)\b/.test(message.location().url) && message.text().includes('404'))
          return;
        // The browser logs every 4xx as an error, but the alternative server also returns 4xx when it has no data.
        if (serverVariant === 'alternative' && /status of 4\d\d/.test(message.text())) return;
        errors.push(message.text());
      });
      await use(errors);
      expect(errors, 'errors in the console').toEqual([]);
    },
    { auto: true },
  ],
});

export const clearConsoleErrors = (errors: string[]): void => void errors.splice(0);

/** Removes expected errors by their status, such as "503", or the browser's error code, such as "ERR_FAILED". */
export const removeErrorsWithCode = (errors: string[], code: string) =>
  errors.splice(0, errors.length, ...errors.filter((error) => !error.includes(code)));

/** Disables request timeouts, so that the app waits for held responses however slow the machine is. */
const disableRequestTimeouts = (page: Page) =>
  page.addInitScript(() => {
    const originalFetch = window.fetch;
    window.fetch = (url, { signal, ...options } = {}) => {
      if (signal) Object.defineProperty(signal, 'aborted', { value: false });
      return originalFetch(url, options);
    };
  });

/**
 * Makes clicks appear to be a second apart, except within a double click. Tests click faster than users, and may have
 * stopped the clock, so the app would ignore some clicks as accidental.
 */
const spaceOutClicks = (page: Page) =>
  page.addInitScript(() => {
    let time = 0;
    const setTimestamp = (click: MouseEvent) => {
      if (click.detail < 2) time += 1000;
      Object.defineProperty(click, 'timeStamp', { value: time });
    };
    window.addEventListener('click', setTimestamp, true);
  });

/** Enlarges text by a factor of 1.3, the most that the app allows on phones. */
export const enlargeText = (page: Page) =>
  page.addInitScript(() => {
    const originalInsertRule = CSSStyleSheet.prototype.insertRule;
    CSSStyleSheet.prototype.insertRule = function (rule, index) {
      const scaledRule = rule.replace(
        /(font-size|line-height):([\d.]+)px/g,
        (_size, name, points) => `${name}:${points * 1.3}px`,
      );
      return originalInsertRule.call(this, scaledRule, index);
    };
  });

/** Long enough for the app's next automatic retry, in milliseconds. After a long outage, it can take about a minute. */
export const RETRY_TIMEOUT = 70_000;

/** Releases a held response that the app should ignore, and waits long enough for an unwanted effect to appear. */
export async function releaseLateResponse(page: Page, heldResponse: { release(): Promise<void> }) {
  await heldResponse.release();
  await page.waitForTimeout(2000);
}

/** The website, whose links can open in the app. */
export const SITE = 'https://www.strimzo.example/';

/** Removes titles from the catalogue, so that the server's lists contain null in their place. */
export const removeFromCatalogue = (page: Page, ...names: string[]) =>
  page.route(/\/(ranking|search|get-watchlist|get-like|get-hidden)\b/, async (route) => {
    if (route.request().resourceType() !== 'fetch') return route.fallback();
    const response = await route.fetch();
    const json = JSON.parse(await response.text(), (_key, value) =>
      names.includes(value?.name) ? null : value,
    );
    await route.fulfill({ response, json });
  });

/**
 * Starts the app with a link: a path on the website, such as "movie/film/teesri-ghanti", or "strimzo://plans/". The
 * extra query "&platform=ios" starts it on an iPhone.
 */
export const startWithLink = (page: Page, link: string, extraQuery = '') =>
  page.goto(`/?link=${encodeURIComponent(new URL(link, SITE).href)}${extraQuery}`);

export const pressBackKey = (device: RunOnDevice) => device((phone) => phone.backKey.press());

/**
 * Puts the app in the background, and returns to it with the clock set this many hours ahead of the real time. Repeated
 * calls don't add up.
 */
export async function returnHoursLater(hours: number, page: Page, device: RunOnDevice): Promise<void> {
  await device((phone) => phone.app.toBackground());
  await page.clock.setSystemTime(Date.now() + hours * 3_600_000);
  await device((phone) => phone.app.toForeground());
}

/** Opens the app and switches to Home, because the app starts on the Premium tab. */
export async function openHome(page: Page, url = '/'): Promise<void> {
  await page.goto(url);
  await page.getByRole('tab', { name: 'Home' }).click();
}

/** Closes the stub that `RoutesWithStubs` shows instead of a page, and returns the page's name and parameters. */
export async function readAndClosePage(
  page: Page,
): Promise<{ name: string; params?: Record<string, unknown> }> {
  const openedPage = page.getByTestId('opened-page');
  const text = await openedPage.innerText();
  await openedPage.click();
  await expect(openedPage).toHaveCount(0);
  return JSON.parse(text);
}

export { expect };
