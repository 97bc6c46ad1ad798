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
  });

  return Object.assign(state, fresh(), {
    reset: () => void Object.assign(state, fresh()),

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
