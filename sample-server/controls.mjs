import { findTitle } from './catalogue/titles.mjs';
import { stopAppStoreRenewals } from './content/plans.mjs';
import { RequestError } from './http/readRequest.mjs';
import { reply } from './http/router.mjs';
import { upsertAccount } from './signOn.mjs';

const LOOPBACK = /^(127\.|::1$|::ffff:127\.)/;

/** Controls for tests, described in README.md. They reject requests from other machines. */
export function createControlRoutes({ overrides, requestLog, state, forgetWebAppFiles }) {
  const handlers = {
    'GET control/requests': ({ query }) => ({ requests: requestLog.list(query) }),
    'DELETE control/requests': () => requestLog.clear(),
    'GET control/unknown': () => ({ requests: requestLog.list({ unknown: true }) }),

    'POST control/overrides': ({ body }) => overrides.add(body),
    'DELETE control/overrides': () => overrides.clear(),
    'DELETE control/overrides/:id': ({ params }) => overrides.remove(params.id),
    'POST control/overrides/:id/release': ({ params }) => overrides.release(params.id),

    'GET control/sms': () => ({ messages: state.codeMessages }),
    'GET control/events': () => ({ events: state.analyticsEvents }),
    // These "people" are users. Tools outside the project rely on this path and the field names.
    'GET control/people/:id': ({ params }) => {
      const user = state.getUserById(params.id);
      return { ...user, progress: Object.fromEntries(user.progress) };
    },
    // Changes the given fields, for example to give the user plans.
    'PUT control/people/:id': ({ params, body }) => {
      const { id: _id, progress, ...fields } = body ?? {};
      const user = Object.assign(state.getUserById(params.id), fields);
      if (progress) user.progress = new Map(Object.entries(progress));
    },
    'DELETE control/people/:id/apple-plans': ({ params }) =>
      stopAppStoreRenewals(state.getUserById(params.id)),
    // Creates or changes an account. The identifier is a phone number starting with "91", or an email address.
    'PUT control/accounts/:identifier': ({ params, body }) => upsertAccount(state, params.identifier, body),
    // The key is an ID, or a name as in URLs: "raat-pali".
    'DELETE control/titles/:key': ({ params }) => {
      state.removedTitleIds.add(findTitle(params.key)._id);
    },
    'PUT control/largest-page/:count': ({ params }) => {
      state.maxPageSize = Number(params.count);
    },
    'POST control/reset': () => {
      overrides.clear();
      requestLog.clear();
      state.reset();
      forgetWebAppFiles();
    },
  };

  const restrictToLoopback = (handler) => (request) => {
    if (!LOOPBACK.test(request.remoteAddress))
      throw new RequestError(403, 'Controls only accept requests from this machine');
    return handler(request) ?? reply(204, '');
  };
  return Object.fromEntries(
    Object.entries(handlers).map(([key, handler]) => [key, restrictToLoopback(handler)]),
  );
}
