import { titleWithKey } from './catalogue/titles.mjs';
import { openAccount } from './signOn.mjs';

const LEFT_LONG_AGO = 'last-bus-to-spiti';
/** Somebody who has been here for long, and has saved what has left since. */
const REGULAR = { address: '919812345678', name: 'Nandini' };
const SAVED_LONG_AGO = ['neeli-batti', LEFT_LONG_AGO, 'shesh-tram', 'kingdom-of-reeds'];

/**
 * What people do during a run. It lives in memory and ends with the server.
 * A person is the signed-in user, or else the device.
 */
export function createState() {
  const state = {};

  const fresh = () => ({
    people: new Map(),
    accounts: new Map(),
    codes: new Map(),
    sms: [],
    analytics: [],
    engagement: new Map(),
    orders: [],
    /** So many entries of a list are sent at once, whatever `limit` says. */
    largestPage: Infinity,
    left: new Set([titleWithKey(LEFT_LONG_AGO)._id]),
  });

  function reset() {
    Object.assign(state, fresh());
    const { clientId } = openAccount(state, REGULAR.address, { name: REGULAR.name });
    personOf(state.people, clientId).watchlist = SAVED_LONG_AGO.map((key) => titleWithKey(key)._id);
  }
  reset();

  return Object.assign(state, {
    reset,
    /** Whether the catalogue still has the title. */
    has: (title) => !state.left.has(title?._id),

    /** @returns {Person} */
    person(headers) {
      // Some screens send the id as JSON text, with its quotes.
      const key = [headers.client_id, headers.user_id, headers.device_id, headers.unique_id]
        .map((id) => id?.replaceAll('"', ''))
        .find(Boolean);
      return personOf(state.people, key ?? 'guest');
    },
    personWithId: (id) => personOf(state.people, id),
  });
}

/**
 * @typedef {object} Person
 * @property {string} id
 * @property {string[]} likes title ids, newest first, as are the next two
 * @property {string[]} watchlist
 * @property {string[]} hidden
 * @property {string[]} dislikes
 * @property {Map<string, object>} progress by title or episode
 * @property {object | undefined} preferences the last body of a preferences request
 * @property {object[]} plans
 * @property {object[]} devices
 * @property {object} consent
 */

function personOf(people, id) {
  if (!people.has(id)) {
    people.set(id, {
      id,
      likes: [],
      watchlist: [],
      hidden: [],
      dislikes: [],
      progress: new Map(),
      preferences: undefined,
      plans: [],
      devices: [],
      consent: {},
    });
  }
  return people.get(id);
}
