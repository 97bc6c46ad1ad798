import { planWithCode } from './catalogue/plans.mjs';
import { providerRecord, serviceNamed } from './catalogue/services.mjs';
import { titleWithKey } from './catalogue/titles.mjs';
import { subscriptionTo } from './content/plans.mjs';
import { openAccount } from './signOn.mjs';

const LEFT_LONG_AGO = 'last-bus-to-spiti';
/** A long-time user whose watchlist includes a title that has left since. */
const REGULAR = { address: '919845630712', name: 'Nandini' };
const SAVED_LONG_AGO = ['neeli-batti', LEFT_LONG_AGO, 'shesh-tram', 'kingdom-of-reeds'];
/** A family shares this account. Each of them is at a different point in the same series. */
const FAMILY = { address: '919876501234', name: 'The Menons' };
const FAMILY_SERIES = 'chanderi-vaasal';
/** Episode numbers and seconds watched. The last one was watched last. */
const FAMILY_PLACES = [
  [1, 12],
  [2, 40],
  [4, 25],
];

/** A user whose plan is no longer sold. The same goes for Jharokha, which no other plan has. */
const LOYAL = { address: '919845630713', name: 'Farhan' };
const oldPlan = () => ({
  ...subscriptionTo(planWithCode('strimzo_mini')),
  plan_code: 'strimzo_classic',
  subscription_id: 'sub_strimzo_classic',
  name: 'Classic Pack',
  providers: ['ZEE5', 'Jharokha'].map((name) => providerRecord(serviceNamed(name))),
});

/**
 * Keeps what users do, in memory, until the server stops.
 * A person is the signed-in user or, for guests, the device.
 * @param {{ onMessage?: (message: { to: string, text: string }) => void }} [options] gets each text message and email
 */
export function createState({ onMessage } = {}) {
  const state = { onMessage };

  const fresh = () => ({
    people: new Map(),
    accounts: new Map(),
    codes: new Map(),
    sms: [],
    analytics: [],
    engagement: new Map(),
    orders: [],
    /** The maximum page size, whatever `limit` says. */
    largestPage: Infinity,
    left: new Set([titleWithKey(LEFT_LONG_AGO)._id]),
  });

  function reset() {
    Object.assign(state, fresh());
    const { clientId } = openAccount(state, REGULAR.address, { name: REGULAR.name });
    personOf(state.people, clientId).watchlist = SAVED_LONG_AGO.map((key) => titleWithKey(key)._id);
    const family = openAccount(state, FAMILY.address, { name: FAMILY.name });
    watchAsFamily(personOf(state.people, family.clientId));
    const loyal = openAccount(state, LOYAL.address, { name: LOYAL.name });
    personOf(state.people, loyal.clientId).plans = [oldPlan()];
  }
  reset();

  return Object.assign(state, {
    reset,
    /** Whether the catalogue still has the title. */
    has: (title) => !state.left.has(title?._id),

    /** @returns {Person} */
    person(headers) {
      // Some screens send the ID as JSON, with quotes.
      const key = [headers.client_id, headers.user_id, headers.device_id, headers.unique_id]
        .map((id) => id?.replaceAll('"', ''))
        .find(Boolean);
      return personOf(state.people, key ?? 'guest');
    },
    personWithId: (id) => personOf(state.people, id),
  });
}

function watchAsFamily(family) {
  family.plans = [subscriptionTo(planWithCode('strimzo_plus'))];
  const { _id, content_type, episodes } = titleWithKey(FAMILY_SERIES);
  for (const [number, progress] of FAMILY_PLACES) {
    const { strimzo_id } = episodes.find(({ episode_number }) => episode_number === number);
    const place = { strimzo_id, content_type, progress, duration: 60 };
    family.progress.set(strimzo_id, place).set(_id, place);
  }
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
