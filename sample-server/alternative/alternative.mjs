import { createRouter } from '../http/router.mjs';
import { accountHandlers } from './account.mjs';
import { catalogueHandlers } from './catalogue.mjs';
import { listAndFeedHandlers } from './listsAndFeeds.mjs';
import { convertFormats } from './formats.mjs';
import { planHandlers } from './plans.mjs';
import { priceHandlers } from './prices.mjs';
import { purchaseHandlers } from './purchases.mjs';

/**
 * Handlers for the requests that the alternative server treats differently, such as "GET content/v3/mobile/genre".
 * `next` runs the normal handler, optionally with changes to the request, and resolves with its response. Requests that
 * aren't listed here get the normal response. In both cases, formats.mjs then converts it.
 * @type {Record<string, (request: object, next: (changes?: object) => Promise<object>) => unknown>}
 */
const HANDLERS = {
  ...accountHandlers,
  ...catalogueHandlers,
  ...listAndFeedHandlers,
  ...planHandlers,
  ...priceHandlers,
  ...purchaseHandlers,
};

const findRoute = createRouter(HANDLERS);

/** Returns the response that this variant of the server sends. `next` runs the normal handler. */
export async function respondAsVariant(variant, request, next) {
  if (variant !== 'alternative' || !/^(content|sign-on|recommend|subscription)\//.test(request.path))
    return next();
  const route = findRoute(request.method, request.path);
  return convertFormats(route ? await route.handler(request, next) : await next());
}
