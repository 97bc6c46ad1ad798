import { createRouter } from '../http/router.mjs';
import { accountHandlers } from './account.mjs';
import { catalogueHandlers } from './catalogue.mjs';
import { choiceHandlers } from './choices.mjs';
import { convertFormats } from './formats.mjs';
import { planHandlers } from './plans.mjs';
import { priceHandlers } from './prices.mjs';
import { purchaseHandlers } from './purchases.mjs';

/**
 * Operations that the alternative server handles differently: "GET content/v3/mobile/genre" -> handler. `next` runs the
 * normal operation, optionally with changes to the request, and resolves with its response. Operations that aren't
 * listed only differ in the format of their response.
 * @type {Record<string, (request: object, next: (changes?: object) => Promise<object>) => unknown>}
 */
const HANDLERS = {
  ...accountHandlers,
  ...catalogueHandlers,
  ...choiceHandlers,
  ...planHandlers,
  ...priceHandlers,
  ...purchaseHandlers,
};

const findHandler = createRouter(HANDLERS);

/** Returns the response of the server's variant. `next` returns the normal one. */
export async function respondAsVariant(variant, request, next) {
  if (variant !== 'alternative' || !/^(content|sign-on|recommend|subscription)\//.test(request.path))
    return next();
  const handler = findHandler(request.method, request.path);
  return convertFormats(handler ? await handler.answer(request, next) : await next());
}
