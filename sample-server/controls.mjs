import { titleWithKey } from './catalogue/titles.mjs';
import { endApplePlans } from './content/plans.mjs';
import { BadRequest } from './http/readRequest.mjs';
import { reply } from './http/router.mjs';
import { openAccount } from './signOn.mjs';

const LOOPBACK = /^(127\.|::1$|::ffff:127\.)/;

/** Controls for tests, described in README.md. They only answer requests from this machine. */
export function controlRoutes({ overrides, requestLog, state, files }) {
  const done = () => reply(204, '');
  const table = {
    'GET control/requests': ({ query }) => ({ requests: requestLog.list(query) }),
    'DELETE control/requests': () => done(requestLog.clear()),
    'GET control/unknown': () => ({ requests: requestLog.list({ unknown: true }) }),

    'POST control/overrides': ({ body }) => overrides.add(body),
    'DELETE control/overrides': () => done(overrides.clear()),
    'DELETE control/overrides/:id': ({ params }) => done(overrides.remove(params.id)),
    'POST control/overrides/:id/release': ({ params }) => done(overrides.release(params.id)),

    'GET control/sms': () => ({ messages: state.sms }),
    'GET control/events': () => ({ events: state.analytics }),
    'GET control/people/:id': ({ params }) => {
      const person = state.personWithId(params.id);
      return { ...person, progress: Object.fromEntries(person.progress) };
    },
    // Tests that need a subscriber set the plans here.
    'PUT control/people/:id': ({ params, body }) => {
      const { id: _id, progress, ...rest } = body ?? {};
      const person = Object.assign(state.personWithId(params.id), rest);
      if (progress) person.progress = new Map(Object.entries(progress));
      return done();
    },
    'DELETE control/people/:id/apple-plans': ({ params }) =>
      done(endApplePlans(state.personWithId(params.id))),
    // Registers a user. The address is a phone number starting with "91", or an email address.
    'PUT control/accounts/:address': ({ params, body }) => openAccount(state, params.address, body),
    // The key is an ID, or a name as in URLs: "raat-pali".
    'DELETE control/titles/:key': ({ params }) => done(state.left.add(titleWithKey(params.key)._id)),
    'PUT control/largest-page/:count': ({ params }) => done((state.largestPage = Number(params.count))),
    'POST control/reset': () => {
      overrides.clear();
      requestLog.clear();
      state.reset();
      files.forget();
      return done();
    },
  };

  const onlyFromHere = (answer) => (request) => {
    if (!LOOPBACK.test(request.remoteAddress)) throw new BadRequest(403, 'Controls answer this machine only');
    return answer(request);
  };
  return Object.fromEntries(Object.entries(table).map(([key, answer]) => [key, onlyFromHere(answer)]));
}
