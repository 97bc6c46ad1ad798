import { expect, test, vi } from 'vitest';
import { goodPlans } from '../../../sample-server/content/plans.mjs';
import { buy, cancel, answerPrompts, findPlansWith, messagesRead, signIn } from './buyer';
import { phone } from './phone';
import * as the from './world';
import { ASHA, EMAIL, NUMBER, world, type Charge, type PaymentOutcome, type Plan } from './world';

// Asha buys plans on an iPhone and an Android phone, with and without her account. Whatever happens, the rules below
// must hold. See docs/development.md for how to run thousands of random lives, or one of your own.

// Each life restarts the app several times, and the first start loads every module.
vi.setConfig({ testTimeout: 120_000 });

const PLANS = ['Mini Pack', 'Plus Pack', 'Stadium Pack', 'Max Pack'];
const buyWithOutcome = (plan: string) => (ending?: string) => buy(plan, ending as PaymentOutcome);
const failPaymentsWith = (fault: typeof world.fault) => () =>
  Object.assign(world, { fault, isTroubled: true });

/** What can happen. A suffix says how it ends: "buy Plus Pack: cancels", "sign in by mail: takes the new plan". */
const ACTIONS: Record<string, (how?: string) => unknown> = {
  'buy Mini Pack': buyWithOutcome('Mini Pack'),
  'buy Plus Pack': buyWithOutcome('Plus Pack'),
  'buy Stadium Pack': buyWithOutcome('Stadium Pack'),
  'buy Max Pack': buyWithOutcome('Max Pack'),

  'sign in by number': (takes) => signIn(NUMBER, takes && ''),
  'sign in by mail': (takes) => signIn(EMAIL, takes && ''),
  'log out': () => phone.app.forgetUser(),
  'take the other phone': () => the.restartApp(phone.name === 'ios' ? 'android' : 'ios'),

  'restart the app': () => the.restartApp(),
  'the parent allows it': the.approveAsParent,
  'the banks tell': the.reportBankPayments,
  'Apple pays back': () => the.endApplePlan('paid back').then(() => phone.app.refreshPlans()),
  'the plan of Apple runs out': () => the.endApplePlan('run out').then(() => phone.app.refreshPlans()),
  'the server takes no payments': failPaymentsWith(503),
  'the server refuses payments': failPaymentsWith(402),
  'all is well again': failPaymentsWith(undefined),

  // `createRandomLife` leaves these out of its random steps.
  'on the alternative server': () => the.resetWorld('alternative').then(() => the.restartApp('ios')),
  'has from the web': (plan = 'Plus Pack') => the.buyOnTheWeb(plan),
  'cancel the plan': cancel,
  'sign in anew': () => phone.app.forgetUser().then(() => signIn(NUMBER)),
  'look for ZEE5': () => findPlansWith('ZEE5'),
  'look for SonyLIV': () => findPlansWith('SonyLIV'),
};

/** Ends every life: all faults are fixed, and Asha looks around on both phones. */
const FINAL_ACTIONS = [
  ...['all is well again', 'the banks tell', 'the parent allows it', 'restart the app', 'sign in anew'],
  ...[
    'look for ZEE5',
    'look for SonyLIV',
    'buy Max Pack: cancels',
    'restart the app',
    'take the other phone',
  ],
  ...['sign in by number', 'look for ZEE5', 'look for SonyLIV', 'buy Max Pack: cancels'],
];

type Snapshot = {
  action: string;
  /** What she read during this step. `story` covers her whole life. */
  words: string;
  story: string;
  before: Plan[];
  now: Plan[];
  charges: Charge[];
  hasSeenSheet: boolean;
};

const activePlansIn = (plans: Plan[]): Plan[] => goodPlans({ plans });
/** The plans of the user that the current phone takes her for. */
const plansOfCurrentUser = (plans: Plan[]) => plans.filter(({ owner }) => owner === the.getCurrentBuyer());
const servicesOf = (plans: Plan[]) =>
  plans.flatMap(({ providers = [] }) => providers.map(({ name = '' }) => name));
const planOf = ({ id }: Charge, plans: Plan[]) => plans.find((plan) => plan.subscription_id === id);

/** Each rule returns what breaks it, if anything. */
const RULES: Record<string, (moment: Snapshot) => string | false | undefined> = {
  'nobody pays twice': ({ charges, before }) =>
    charges.find(({ plan, buyer }) =>
      before.some(({ name, owner, status }) => name === plan && owner === buyer && status === 'live'),
    )?.plan,

  'whoever has paid has the plan, or has been told': ({ words, now, story }) => {
    if (world.isTroubled || world.unreportedPayments.length > 0) return false;
    // The outcome waits for her next purchase or sign-in, or for an earlier payment.
    if (!phone.app.currentClientId() || words.includes('We are still confirming')) return false;
    const isIn = phone.app.isSignedIn();
    const isMissed = (paid: Charge) => {
      const plan = planOf(paid, now);
      return !plan || (isIn && plan.owner !== ASHA && activePlansIn([plan]).length > 0);
    };
    const isTold = (paid: Charge) =>
      story.includes(`Apple will keep charging you for the ${paid.plan}`) ||
      story.includes(`couldn’t confirm payment ${the.paymentIdOf(paid.id)}`) ||
      // The message says to sign in again, which must then help. Payments that the server never got are up to support.
      (story.includes('we couldn’t add it to your account') &&
        !(story.includes('sign in anew') && planOf(paid, now)));
    return the.getChargesOnThisPhone().find((paid) => isMissed(paid) && !isTold(paid))?.plan;
  },

  'nobody is sold what they have': ({ words, now }) =>
    (!world.hasRefused && world.refusedSales[0]) ||
    (phone.app.currentClientId() &&
      servicesOf(activePlansIn(plansOfCurrentUser(now))).find((service) =>
        words.includes(`Plans with ${service}`),
      )),

  'nobody loses a service without having read it': ({ action, words, story, before, now }) => {
    // A sign-in may activate a plan that was paid for earlier, so earlier messages count too.
    const told = { buy: words, sign: story }[action.split(' ')[0]];
    const left = servicesOf(activePlansIn(plansOfCurrentUser(now)));
    return servicesOf(activePlansIn(plansOfCurrentUser(before))).find(
      (service) => told !== undefined && !left.includes(service) && !told.includes(service),
    );
  },

  'nobody pays for nothing without knowing': ({ action, now, story }) => {
    const renewed = plansOfCurrentUser(now).filter(({ status }) => status === 'live');
    const hasAllOf = (plan: Plan) => (other: Plan) =>
      other !== plan && servicesOf([plan]).every((service) => servicesOf([other]).includes(service));
    const isTold = ({ name }: Plan) =>
      new RegExp(`(charging you for the|If you bought|cancel) ${name}`).test(story);
    return (
      action === 'restart the app' &&
      !renewed.some(isTold) &&
      renewed.find((plan) => renewed.some(hasAllOf(plan)))?.name
    );
  },

  'no purchase is blocked by an old one': ({ action, words, now, hasSeenSheet }) => {
    const [, plan] = /^buy (.* Pack)/.exec(action) ?? [];
    const isWaiting = world.isTroubled || world.unreportedPayments.length > 0;
    const isOver =
      hasSeenSheet || isWaiting || activePlansIn(plansOfCurrentUser(now)).some(({ name }) => name === plan);
    // Neither the question which of two plans to keep nor a wait for approval says why nothing is sold.
    return !isOver && !/(?<!but your account )already|until (?!then)/.test(words) && plan;
  },

  'the App Store hears of the plan that is on': ({ action, now }) =>
    action === 'restart the app' &&
    !world.isTroubled &&
    !!world.applePlan &&
    !world.applePlan.isFinished &&
    planOf(world.applePlan, now)?.name,

  'nobody is asked the same at every start': ({ action, words, story }) =>
    action === 'restart the app' &&
    story.split(/Keep \w+ Pack/).length > 2 &&
    /Keep \w+ Pack/.exec(words)?.[0],

  'no message is untrue': (moment) => {
    for (const [claim, isTrue] of CLAIMS) {
      const [words, plan] = claim.exec(moment.words) ?? [];
      if (words && !isTrue(plan, moment)) return words;
    }
  },
};

/** What the app says about plans, and when it's true. */
const CLAIMS: [RegExp, (plan: string, moment: Snapshot) => boolean | undefined][] = [
  [/successfully subscribed to (\w+ Pack)/, (plan, { now }) => now.some(({ name }) => name === plan)],
  [
    /been able to activate (\w+ Pack)/,
    (plan, { now }) =>
      world.charges.some((paid) => paid.plan === plan && !planOf(paid, plansOfCurrentUser(now))),
  ],
  [
    /Apple will keep charging you for the (\w+ Pack)/,
    // She may have bought another plan since, which ends this one.
    (plan, { charges }) => world.hasRefused || charges.length > 0 || world.applePlan?.plan === plan,
  ],
  [
    /(\w+ Pack) is ended/,
    (plan, { now }) => !now.some(({ name, status }) => name === plan && status === 'live'),
  ],
  [/(\w+ Pack) is leftToApple/, (plan) => world.applePlan?.plan === plan],
  [/couldn’t (?:confirm payment|add it to your account)/, () => world.hasRefused],
];

async function runLife(life: string): Promise<void> {
  await the.resetWorld();
  await the.restartApp('ios');
  const story: string[] = [];
  let before: Plan[] = [];
  for (const action of [...life.split('; '), ...FINAL_ACTIONS]) {
    const { sheets, charges } = { ...world, charges: world.charges.length };
    messagesRead.length = 0;
    const [does, how] = action.split(': ');
    await ACTIONS[does](how);
    await answerPrompts();
    const now = await the.fetchServerPlans();
    story.push(action, ...messagesRead.map((words) => `    reads: ${words}`));
    story.push(
      `    has: ${now.map(({ name, status, owner }) => `${name} (${status}, ${owner})`).join(', ')}`,
    );
    const moment = {
      ...{ action, before, now, words: messagesRead.join(' '), story: story.join(' ') },
      ...{ charges: world.charges.slice(charges), hasSeenSheet: world.sheets > sheets },
    };
    for (const [rule, breaks] of Object.entries(RULES)) {
      const fault = breaks(moment);
      if (fault) expect.fail(`${rule}: ${fault}\n\n${story.join('\n')}`);
    }
    before = now;
  }
}

/** Each of these has found a bug, or guards against a likely one. */
const WRITTEN_LIVES = `
buy Stadium Pack; sign in by mail; take the other phone; sign in by mail; buy Plus Pack
buy Stadium Pack; sign in by mail; take the other phone; sign in by mail; buy Plus Pack; buy Mini Pack
buy Stadium Pack; Apple pays back; sign in by number; buy Plus Pack
has from the web: Plus Pack; buy Stadium Pack; sign in by mail; restart the app; buy Stadium Pack
has from the web: Stadium Pack; buy Plus Pack; sign in by mail: takes the new plan
has from the web: Plus Pack; buy Mini Pack; sign in by number
has from the web: Plus Pack; buy Mini Pack; Apple pays back; buy Plus Pack
buy Plus Pack; the server refuses payments; sign in by mail
buy Mini Pack; the server takes no payments; buy Plus Pack; sign in by mail; all is well again; restart the app
buy Max Pack: asks a parent; buy Max Pack: cancels; the parent allows it
buy Max Pack: asks a parent; buy Stadium Pack: pays and the app ends; Apple pays back; the parent allows it
has from the web: Plus Pack; buy Max Pack: asks a parent; buy Mini Pack; the parent allows it; sign in by mail
has from the web: Stadium Pack; the server takes no payments; buy Stadium Pack; sign in by number
buy Plus Pack: pays and the app ends; the plan of Apple runs out; sign in by mail; buy Plus Pack
sign in by number; buy Plus Pack: asks a parent; log out; take the other phone; buy Max Pack
on the alternative server; has from the web: Max Pack; buy Max Pack: asks a parent; buy Stadium Pack; the parent allows it
on the alternative server; buy Plus Pack; sign in by number; cancel the plan; take the other phone; sign in by number; buy Max Pack
on the alternative server; has from the web: Plus Pack; sign in by number; cancel the plan; buy Max Pack
on the alternative server; take the other phone; sign in by number; buy Plus Pack; buy Plus Pack; buy Max Pack: pays elsewhere
`;

/** Generates a random life. The same seed always gives the same life. */
function createRandomLife(seed: number): string {
  let state = seed * 2654435761;
  const oneOf = <T>(list: readonly T[]): T => {
    state = Math.imul(state ^ (state >>> 15), 0x2c1b3c6d) + 0x6d2b79f5;
    state = Math.imul(state ^ (state >>> 12), 0x297a2d39);
    return list[((state ^ (state >>> 15)) >>> 0) % list.length];
  };
  const actions = Object.keys(ACTIONS).slice(0, -6);
  const step = () => {
    const action = oneOf(
      oneOf([actions.slice(0, 4), actions.slice(0, 4), actions.slice(4, 8), actions.slice(8)]),
    );
    const hows = action.startsWith('buy')
      ? the.PAYMENT_OUTCOMES
      : action.startsWith('sign')
        ? ['takes the new plan']
        : [];
    return hows.length > 0 && oneOf([true, false, false]) ? `${action}: ${oneOf(hows)}` : action;
  };
  const first = oneOf([[], [], ...PLANS.map((plan) => [`has from the web: ${plan}`])]);
  return [...first, ...Array.from({ length: oneOf([3, 4, 5, 6, 7, 8]) }, step)].join('; ');
}

const { LIFE, LIVES = '1-4', SERVER_VARIANT } = process.env;
const [first, last] = LIVES.split('-').map(Number);
const seeds = Array.from({ length: last - first + 1 }, (_, place) => first + place);
const lives = LIFE ?? (process.env.LIVES ? '' : WRITTEN_LIVES);

test.each(lives.split('\n').filter(Boolean))('%s', runLife);
if (!LIFE && !SERVER_VARIANT) test.each(seeds)('life %i', (seed) => runLife(createRandomLife(seed)));
if (!LIFE && (SERVER_VARIANT || !process.env.LIVES))
  test.each(seeds)('life %i on the alternative server', (seed) =>
    runLife(`on the alternative server; ${createRandomLife(seed)}`),
  );
