import { findPlan } from './catalogue/plans.mjs';
import { toProviderRecord, findService } from './catalogue/services.mjs';
import { findTitle } from './catalogue/titles.mjs';
import { createSubscription } from './content/plans.mjs';
import { upsertAccount } from './signOn.mjs';

const REMOVED_TITLE = 'last-bus-to-spiti';
/** A user whose watchlist includes a title that is no longer in the catalogue. */
const USER_WITH_REMOVED_TITLE = { identifier: '919845630712', name: 'Nandini' };
const WATCHLIST_WITH_REMOVED_TITLE = ['neeli-batti', REMOVED_TITLE, 'shesh-tram', 'kingdom-of-reeds'];
/** An account that a family shares. Each of its members is at a different episode of the same series. */
const FAMILY = { identifier: '919876501234', name: 'The Menons' };
const FAMILY_SERIES = 'chanderi-vaasal';
/** Episode numbers and seconds watched, in the order in which the family watched them. */
const FAMILY_PROGRESS = [
  [1, 12],
  [2, 40],
  [4, 25],
];

/** A user whose plan is no longer sold. No other plan includes its service Jharokha. */
const USER_WITH_OLD_PLAN = { identifier: '919845630713', name: 'Farhan' };
const createOldPlan = () => ({
  ...createSubscription(findPlan('strimzo_mini')),
  plan_code: 'strimzo_classic',
  subscription_id: 'sub_strimzo_classic',
  name: 'Classic Pack',
  providers: ['ZEE5', 'Jharokha'].map((name) => toProviderRecord(findService(name))),
});

/**
 * Keeps accounts, likes, plans and other changes in memory, until the server stops. Calls `onMessage` for each text
 * message and email that a real server would send.
 * @param {{ onMessage?: (message: { to: string, text: string }) => void }} [options]
 */
export function createState({ onMessage } = {}) {
  const state = { onMessage };

  const createInitialState = () => ({
    users: new Map(),
    accounts: new Map(),
    /** The latest unused code for each phone number or email address. */
    codes: new Map(),
    codeMessages: [],
    analyticsEvents: [],
    /** How often each device started the app and opened each type of content. See content/analytics.mjs. */
    usageCounts: new Map(),
    orders: [],
    /** The maximum number of entries per page of a list, even if a request asks for more. */
    maxPageSize: Infinity,
    removedTitleIds: new Set([findTitle(REMOVED_TITLE)._id]),
  });

  const createSampleUser = ({ identifier, name }) =>
    getOrCreateUser(state.users, upsertAccount(state, identifier, { name }).clientId);

  function reset() {
    Object.assign(state, createInitialState());
    createSampleUser(USER_WITH_REMOVED_TITLE).watchlist = WATCHLIST_WITH_REMOVED_TITLE.map(
      (key) => findTitle(key)._id,
    );
    setUpFamily(createSampleUser(FAMILY));
    createSampleUser(USER_WITH_OLD_PLAN).plans = [createOldPlan()];
  }
  reset();

  return Object.assign(state, {
    reset,
    hasTitle: (title) => !state.removedTitleIds.has(title?._id),

    /**
     * Returns the signed-in user or, for guests, the user of the device.
     * @returns {User}
     */
    getUser(headers) {
      // The app may send an ID as JSON, with quotes.
      const key = [headers.client_id, headers.user_id, headers.device_id, headers.unique_id]
        .map((id) => id?.replaceAll('"', ''))
        .find(Boolean);
      return getOrCreateUser(state.users, key ?? 'guest');
    },
    getUserById: (id) => getOrCreateUser(state.users, id),
  });
}

function setUpFamily(familyUser) {
  familyUser.plans = [createSubscription(findPlan('strimzo_plus'))];
  const { _id, content_type, episodes } = findTitle(FAMILY_SERIES);
  for (const [number, progress] of FAMILY_PROGRESS) {
    const { strimzo_id } = episodes.find(({ episode_number }) => episode_number === number);
    const progressEntry = { strimzo_id, content_type, progress, duration: 60 };
    familyUser.progress.set(strimzo_id, progressEntry).set(_id, progressEntry);
  }
}

/**
 * The data of a user. Tests and outside tools use these fields in `control/people/:id`, so keep their names.
 * @typedef {object} User
 * @property {string} id
 * @property {string[]} likes IDs of titles and sports records, newest first, as in the next three lists
 * @property {string[]} watchlist
 * @property {string[]} hidden
 * @property {string[]} dislikes
 * @property {Map<string, object>} progress by title or episode ID
 * @property {object | undefined} preferences the body of the latest request that saved preferences
 * @property {object[]} plans
 * @property {object[]} devices
 * @property {object} consent
 * @property {string} [deletionCodeRecipient] where the code for deleting the account was sent
 */

function getOrCreateUser(users, id) {
  if (!users.has(id)) {
    users.set(id, {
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
  return users.get(id);
}
