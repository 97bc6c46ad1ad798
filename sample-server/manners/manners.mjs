import { createRouter } from '../http/router.mjs';
import { accountManners } from './account.mjs';
import { catalogueManners } from './catalogue.mjs';
import { choiceManners } from './choices.mjs';
import { inOtherWords } from './otherWords.mjs';
import { planManners } from './plans.mjs';
import { priceManners } from './prices.mjs';
import { purchaseManners } from './purchases.mjs';

/**
 * What another team's back end does in place of an ordinary operation: "GET content/v3/mobile/genre" -> what answers it.
 * `next` carries out the ordinary one, if wanted with changes to the request, and answers with its reply. Whatever is not
 * named here is only said in other words.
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

/** The ordinary reply, or that of a back end with other manners. README.md says what these are. */
export async function answerWithManners(manners, request, next) {
  if (manners !== 'other' || !/^(content|sign-on|recommend|subscription)\//.test(request.path)) return next();
  const way = otherWay(request.method, request.path);
  return inOtherWords(way ? await way.answer(request, next) : await next());
}
