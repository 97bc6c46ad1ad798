import { createRouter } from '../http/router.mjs';
import { accountManners } from './account.mjs';
import { catalogueManners } from './catalogue.mjs';
import { choiceManners } from './choices.mjs';
import { inOtherWords } from './otherWords.mjs';
import { planManners } from './plans.mjs';
import { priceManners } from './prices.mjs';
import { purchaseManners } from './purchases.mjs';

/**
 * How another team's back end handles operations: "GET content/v3/mobile/genre" -> handler. `next` runs the normal
 * operation, optionally with changes to the request, and resolves with its reply. Operations that aren't listed only
 * differ in the format of their response.
 * @type {Record<string, (request: object, next: (changes?: object) => Promise<object>) => unknown>}
 */
const OTHER = {
  ...accountManners,
  ...catalogueManners,
  ...choiceManners,
  ...planManners,
  ...priceManners,
  ...purchaseManners,
};

const otherWay = createRouter(OTHER);

/** Returns the normal reply or, with `other` manners, that of another team's back end. README.md describes these. */
export async function answerWithManners(manners, request, next) {
  if (manners !== 'other' || !/^(content|sign-on|recommend|subscription)\//.test(request.path)) return next();
  const way = otherWay(request.method, request.path);
  return inOtherWords(way ? await way.answer(request, next) : await next());
}
