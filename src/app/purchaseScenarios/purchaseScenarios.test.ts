import { expect, test, vi } from 'vitest';
import { getCurrentPlans } from '../../../sample-server/content/plans.mjs';
import { currentPhone } from './phone';
import {
  ACCOUNT_ID,
  addWebPlan,
  approveAsParent,
  EMAIL,
  endApplePlan,
  fetchServerPlans,
  getChargesNeedingPlan,
  getCurrentBuyerId,
  getPaymentId,
  MOBILE_NUMBER,
  UNUSUAL_PAYMENT_OUTCOMES,
  reportBankPayments,
  resetSimulation,
  restartApp,
  simulation,
  type Charge,
  type PaymentOutcome,
  type Plan,
} from './simulation';
import { answerPrompts, buyPlan, cancelPlan, browsePlansWith, seenMessages, signIn } from './user';

// A user buys plans on an iPhone and an Android phone, with and without an account. After each step, the rules below
// must hold. See docs/development.md for how to run thousands of random scenarios, or one of your own.

// Each scenario restarts the app several times, and the first launch loads every module.
vi.setConfig({ testTimeout: 120_000 });

/** Runs a step. Some steps accept a detail, which follows a colon: "buy Plus Pack: cancelled". */
type Step = (detail?: string) => unknown;

const createPurchaseStep = (planName: string) => (outcome?: string) =>
  buyPlan(planName, outcome as PaymentOutcome);
const createPaymentFaultStep = (paymentFault: typeof simulation.paymentFault) => () =>
  Object.assign(simulation, { paymentFault, mayHaveFailedPayments: true });

const PLAN_NAMES = ['Mini Pack', 'Plus Pack', 'Stadium Pack', 'Max Pack'];
const PURCHASE_STEPS: Record<string, Step> = Object.fromEntries(
  PLAN_NAMES.map((planName) => [`buy ${planName}`, createPurchaseStep(planName)]),
);

/** With the detail "switch to the new plan", the user does so if the app asks which of two plans to keep. */
const createSignInStep = (identifier: string) => (detail?: string) =>
  signIn(identifier, detail && 'Switch to');

const ACCOUNT_STEPS: Record<string, Step> = {
  'sign in by mobile number': createSignInStep(MOBILE_NUMBER),
  'sign in by email': createSignInStep(EMAIL),
  'sign out': () => currentPhone.app.forgetUser(),
  'use the other phone': () => restartApp(currentPhone.platform === 'ios' ? 'android' : 'ios'),
};

const EVENT_STEPS: Record<string, Step> = {
  'restart the app': () => restartApp(),
  'a parent approves': approveAsParent,
  'the banks report the payments': reportBankPayments,
  'Apple refunds the plan': () => endApplePlan('refunded').then(() => currentPhone.app.refreshPlans()),
  "Apple's plan expires": () => endApplePlan('expired').then(() => currentPhone.app.refreshPlans()),
  'payment requests fail': createPaymentFaultStep(503),
  'the server refuses payments': createPaymentFaultStep(402),
  'the server accepts payments again': createPaymentFaultStep(undefined),
};

const SIGN_IN_AGAIN_STEP = 'sign out and sign in again';

const STEPS: Record<string, Step> = {
  ...PURCHASE_STEPS,
  ...ACCOUNT_STEPS,
  ...EVENT_STEPS,
  // `createRandomScenario` mixes the steps above. Of the steps below, the first two may start a scenario, and the last
  // three are in `FINAL_STEPS`.
  'use the alternative server': () => resetSimulation('alternative').then(() => restartApp('ios')),
  'already bought on the web': (plan = 'Plus Pack') => addWebPlan(plan),
  'cancel the plan': cancelPlan,
  [SIGN_IN_AGAIN_STEP]: () => currentPhone.app.forgetUser().then(() => signIn(MOBILE_NUMBER)),
  'find plans with ZEE5': () => browsePlansWith('ZEE5'),
  'find plans with SonyLIV': () => browsePlansWith('SonyLIV'),
};

/** Every scenario ends with these steps: all faults are fixed, and the user checks both phones. */
const FINAL_STEPS = [
  'the server accepts payments again',
  'the banks report the payments',
  'a parent approves',
  'restart the app',
  SIGN_IN_AGAIN_STEP,
  'find plans with ZEE5',
  'find plans with SonyLIV',
  'buy Max Pack: cancelled',
  'restart the app',
  'use the other phone',
  'sign in by mobile number',
  'find plans with ZEE5',
  'find plans with SonyLIV',
  'buy Max Pack: cancelled',
];

type StepResult = {
  step: string;
  messages: string;
  /** All steps so far, with the messages and plans after each. */
  log: string;
  previousPlans: Plan[];
  plans: Plan[];
  newCharges: Charge[];
  hasOpenedSheet: boolean;
};

const getActivePlans = (plans: Plan[]): Plan[] => getCurrentPlans({ plans });
/** The plans of the account or guest that the current phone uses. */
const getCurrentUserPlans = (plans: Plan[]) => plans.filter(({ owner }) => owner === getCurrentBuyerId());
const getServices = (plans: Plan[]) =>
  plans.flatMap(({ providers = [] }) => providers.map(({ name = '' }) => name));
const getActiveServices = (plans: Plan[]) => getServices(getActivePlans(getCurrentUserPlans(plans)));
const findPlanForCharge = ({ id }: Charge, plans: Plan[]) =>
  plans.find((plan) => plan.subscription_id === id);

/** Each rule returns what breaks it, if anything. */
const RULES: Record<string, (result: StepResult) => string | false | undefined> = {
  "doesn't charge again for an active plan": ({ newCharges, previousPlans }) =>
    newCharges.find(({ planName, buyer }) =>
      previousPlans.some(
        ({ name, owner, status }) => name === planName && owner === buyer && status === 'live',
      ),
    )?.planName,

  'activates every paid plan, or says why not': ({ messages, plans, log }) => {
    if (simulation.mayHaveFailedPayments || simulation.unreportedPayments.length > 0) return false;
    // Without a client ID, the app reports problems at the next purchase or sign-in. "We are still confirming" means
    // that the outcome comes later.
    if (!currentPhone.app.getCurrentClientId() || messages.includes('We are still confirming')) return false;
    const isSignedIn = currentPhone.app.isSignedIn();
    const isPlanMissing = (charge: Charge) => {
      const plan = findPlanForCharge(charge, plans);
      return !plan || (isSignedIn && plan.owner !== ACCOUNT_ID && getActivePlans([plan]).length > 0);
    };
    const isExplained = (charge: Charge) =>
      log.includes(`Apple will keep charging you for the ${charge.planName}`) ||
      log.includes(`couldn’t confirm payment ${getPaymentId(charge.id)}`) ||
      // This message asks the user to sign in again. Once they have, the plan must be in their account, unless the
      // payment never reached the server.
      (log.includes('we couldn’t add it to your account') &&
        !(log.includes(SIGN_IN_AGAIN_STEP) && findPlanForCharge(charge, plans)));
    return getChargesNeedingPlan().find((charge) => isPlanMissing(charge) && !isExplained(charge))?.planName;
  },

  "doesn't offer services that the user already has": ({ messages, plans }) =>
    (!simulation.hasRefusedPayment && simulation.refusedSales[0]) ||
    (currentPhone.app.getCurrentClientId() &&
      getActiveServices(plans).find((service) => messages.includes(`Plans with ${service}`))),

  'warns before a purchase or sign-in removes a service': ({ step, messages, log, previousPlans, plans }) => {
    // A sign-in may activate a plan that was paid for earlier, so the warning may also be in an earlier message.
    const warnings = step.startsWith('buy') ? messages : step.includes('sign in') ? log : undefined;
    const remainingServices = getActiveServices(plans);
    return getActiveServices(previousPlans).find(
      (service) =>
        warnings !== undefined && !remainingServices.includes(service) && !warnings.includes(service),
    );
  },

  'tells users if they pay for a plan that adds no services': ({ step, plans, log }) => {
    const renewingPlans = getCurrentUserPlans(plans).filter(({ status }) => status === 'live');
    const includesAllOf = (plan: Plan) => (other: Plan) =>
      other !== plan && getServices([plan]).every((service) => getServices([other]).includes(service));
    const isExplained = ({ name }: Plan) =>
      new RegExp(`(charging you for the|If you bought|cancel) ${name}`).test(log);
    return (
      step === 'restart the app' &&
      !renewingPlans.some(isExplained) &&
      renewingPlans.find((plan) => renewingPlans.some(includesAllOf(plan)))?.name
    );
  },

  'sells a plan, or says why not': ({ step, messages, plans, hasOpenedSheet }) => {
    const [, planName] = /^buy (.* Pack)/.exec(step) ?? [];
    const isPaymentDelayed = simulation.mayHaveFailedPayments || simulation.unreportedPayments.length > 0;
    const hasPlan = getActivePlans(getCurrentUserPlans(plans)).some(({ name }) => name === planName);
    // Two similar messages don't explain it: "but your account already has …" asks which of two plans to keep, and "You
    // won’t be charged until then" says that a purchase awaits approval.
    const isExplained = /(?<!but your account )already|until (?!then)/.test(messages);
    return !hasOpenedSheet && !isPaymentDelayed && !hasPlan && !isExplained && planName;
  },

  'finishes App Store purchases recorded by the server': ({ step, plans }) =>
    step === 'restart the app' &&
    !simulation.mayHaveFailedPayments &&
    !!simulation.applePlan &&
    !simulation.applePlan.isFinished &&
    findPlanForCharge(simulation.applePlan, plans)?.name,

  'asks only once which plan to keep': ({ step, messages, log }) =>
    step === 'restart the app' &&
    log.split(/Keep \w+ Pack/).length > 2 &&
    /Keep \w+ Pack/.exec(messages)?.[0],

  'shows only true messages': (result) => {
    for (const [pattern, isTrue] of CLAIMS) {
      const [claim, planName] = pattern.exec(result.messages) ?? [];
      if (claim && !isTrue(planName, result)) return claim;
    }
  },
};

/** Messages about plans, and the condition under which each of them is true. */
const CLAIMS: [RegExp, (planName: string, result: StepResult) => boolean | undefined][] = [
  [
    /successfully subscribed to (\w+ Pack)/,
    (planName, { plans }) => plans.some(({ name }) => name === planName),
  ],
  [
    /been able to activate (\w+ Pack)/,
    (planName, { plans }) =>
      simulation.charges.some(
        (charge) => charge.planName === planName && !findPlanForCharge(charge, getCurrentUserPlans(plans)),
      ),
  ],
  [
    /Apple will keep charging you for the (\w+ Pack)/,
    // The user may have bought another plan since, which ends this one.
    (planName, { newCharges }) =>
      simulation.hasRefusedPayment || newCharges.length > 0 || simulation.applePlan?.planName === planName,
  ],
  [
    /(\w+ Pack) is cancelled/,
    (planName, { plans }) => !plans.some(({ name, status }) => name === planName && status === 'live'),
  ],
  [/(\w+ Pack) still renews/, (planName) => simulation.applePlan?.planName === planName],
  [/couldn’t (?:confirm payment|add it to your account)/, () => simulation.hasRefusedPayment],
];

async function runScenario(scenario: string): Promise<void> {
  await resetSimulation();
  await restartApp('ios');
  const log: string[] = [];
  let previousPlans: Plan[] = [];
  for (const step of [...scenario.split('; '), ...FINAL_STEPS]) {
    const { openedSheetCount } = simulation;
    const chargeCount = simulation.charges.length;
    seenMessages.length = 0;
    const [name, detail] = step.split(': ');
    await STEPS[name](detail);
    await answerPrompts();
    const plans = await fetchServerPlans();
    log.push(step, ...seenMessages.map((message) => `    reads: ${message}`));
    log.push(
      `    has: ${plans.map(({ name, status, owner }) => `${name} (${status}, ${owner})`).join(', ')}`,
    );
    const result: StepResult = {
      step,
      messages: seenMessages.join(' '),
      log: log.join(' '),
      previousPlans,
      plans,
      newCharges: simulation.charges.slice(chargeCount),
      hasOpenedSheet: simulation.openedSheetCount > openedSheetCount,
    };
    for (const [rule, findViolation] of Object.entries(RULES)) {
      const violation = findViolation(result);
      if (violation) expect.fail(`Broken rule "${rule}": ${violation}\n\n${log.join('\n')}`);
    }
    previousPlans = plans;
  }
}

/** Each of these has found a bug, or guards against a likely one. */
const REGRESSION_SCENARIOS = `
buy Stadium Pack; sign in by email; use the other phone; sign in by email; buy Plus Pack
buy Stadium Pack; sign in by email; use the other phone; sign in by email; buy Plus Pack; buy Mini Pack
buy Stadium Pack; Apple refunds the plan; sign in by mobile number; buy Plus Pack
already bought on the web: Plus Pack; buy Stadium Pack; sign in by email; restart the app; buy Stadium Pack
already bought on the web: Stadium Pack; buy Plus Pack; sign in by email: switch to the new plan
already bought on the web: Plus Pack; buy Mini Pack; sign in by mobile number
already bought on the web: Plus Pack; buy Mini Pack; Apple refunds the plan; buy Plus Pack
buy Plus Pack; the server refuses payments; sign in by email
buy Mini Pack; payment requests fail; buy Plus Pack; sign in by email; the server accepts payments again; restart the app
buy Max Pack: needs a parent's approval; buy Max Pack: cancelled; a parent approves
buy Max Pack: needs a parent's approval; buy Stadium Pack: paid, but the app quits; Apple refunds the plan; a parent approves
already bought on the web: Plus Pack; buy Max Pack: needs a parent's approval; buy Mini Pack; a parent approves; sign in by email
already bought on the web: Stadium Pack; payment requests fail; buy Stadium Pack; sign in by mobile number
buy Plus Pack: paid, but the app quits; Apple's plan expires; sign in by email; buy Plus Pack
sign in by mobile number; buy Plus Pack: needs a parent's approval; sign out; use the other phone; buy Max Pack
use the alternative server; already bought on the web: Max Pack; buy Max Pack: needs a parent's approval; buy Stadium Pack; a parent approves
use the alternative server; buy Plus Pack; sign in by mobile number; cancel the plan; use the other phone; sign in by mobile number; buy Max Pack
use the alternative server; already bought on the web: Plus Pack; sign in by mobile number; cancel the plan; buy Max Pack
use the alternative server; use the other phone; sign in by mobile number; buy Plus Pack; buy Plus Pack; buy Max Pack: paid in another app
`;

/** Generates a random scenario. The same seed always gives the same one. */
function createRandomScenario(seed: number): string {
  let state = seed * 2654435761;
  const pickOne = <T>(list: readonly T[]): T => {
    state = Math.imul(state ^ (state >>> 15), 0x2c1b3c6d) + 0x6d2b79f5;
    state = Math.imul(state ^ (state >>> 12), 0x297a2d39);
    return list[((state ^ (state >>> 15)) >>> 0) % list.length];
  };
  const getPossibleDetails = (step: string): readonly string[] => {
    if (step.startsWith('buy')) return UNUSUAL_PAYMENT_OUTCOMES;
    return step.startsWith('sign in') ? ['switch to the new plan'] : [];
  };
  const createStep = () => {
    // Purchases are twice as likely as other kinds of steps.
    const steps = pickOne([PURCHASE_STEPS, PURCHASE_STEPS, ACCOUNT_STEPS, EVENT_STEPS]);
    const step = pickOne(Object.keys(steps));
    const details = getPossibleDetails(step);
    return details.length > 0 && pickOne([true, false, false]) ? `${step}: ${pickOne(details)}` : step;
  };
  const firstSteps = pickOne([
    [],
    [],
    ...PLAN_NAMES.map((planName) => [`already bought on the web: ${planName}`]),
  ]);
  const stepCount = pickOne([3, 4, 5, 6, 7, 8]);
  return [...firstSteps, ...Array.from({ length: stepCount }, createStep)].join('; ');
}

const { SCENARIO, SEEDS, SERVER_VARIANT } = process.env;
const [firstSeed, lastSeed] = (SEEDS ?? '1-4').split('-').map(Number);
const seeds = Array.from({ length: lastSeed - firstSeed + 1 }, (_, index) => firstSeed + index);
const listedScenarios = SCENARIO ?? (SEEDS ? '' : REGRESSION_SCENARIOS);

test.each(listedScenarios.split('\n').filter(Boolean))('breaks no purchase rule: %s', runScenario);
if (!SCENARIO && !SERVER_VARIANT)
  test.each(seeds)('breaks no purchase rule in random scenario %i', (seed) =>
    runScenario(createRandomScenario(seed)),
  );
if (!SCENARIO && (SERVER_VARIANT || !SEEDS))
  test.each(seeds)('breaks no purchase rule in random scenario %i on the alternative server', (seed) =>
    runScenario(`use the alternative server; ${createRandomScenario(seed)}`),
  );
