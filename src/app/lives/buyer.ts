import { serviceNamed } from '../../../sample-server/catalogue/services.mjs';
import { findButton, openPage, getCurrentPage, phone, getVisibleText, waitUntil } from './phone';
import {
  ASHA,
  NUMBER,
  PASSWORD,
  planNamed,
  fetchServerPlans,
  restartApp,
  world,
  type PaymentOutcome,
} from './world';

// Simulates Asha, who reads every message and answers truthfully.

/** What she has read since this was last emptied. */
export const messagesRead: string[] = [];

/** Answers the app's prompts until there are none left. */
export async function answerPrompts(wanted = 'nothing'): Promise<void> {
  // She knows whether her account has the App Store plan.
  const hasApples = (await fetchServerPlans()).some(
    (plan) => plan.owner === ASHA && plan.subscription_id === world.applePlan?.id,
  );
  const habits: [sees: string, presses: string][] = [
    ['Sign in required', hasApples ? 'Continue' : 'Skip'],
    ['You have two plans', `Switch to ${wanted}`],
    ['You have two plans', 'Keep'],
    ['Before you pay again', 'Continue'],
    ['You already have a plan', phone.name === 'ios' ? 'Continue' : 'Pay'],
    ['One more step', 'Not Now'],
    ['', 'Keep Browsing'],
    ['', 'Back to the Plan'],
    ['', 'OK'],
  ];
  const act = () => {
    messagesRead.push(...phone.messages.splice(0));
    const seen = getVisibleText();
    const [, presses] = habits.find((habit) => seen.includes(habit[0]) && findButton(habit[1])) ?? [];
    if (!presses) return world.hasAppEnded;
    if (!seen.startsWith('Sign in required')) messagesRead.push(seen);
    findButton(presses)!.click();
    return true;
  };
  while (await waitUntil(act)) {
    if (world.hasAppEnded) await restartApp();
    world.hasAppEnded = false;
  }
}

export async function signIn(identifier: string, wanted?: string): Promise<void> {
  const { app } = phone;
  if (app.isSignedIn()) return;
  const given = { identifier, isMobile: identifier === NUMBER, secret: PASSWORD };
  const user = app.getSignedInUser(app.requireSuccess(await app.requestSignIn(given, false)));
  await app.openSession(user);
  app.markSignedIn(app.createLoginRecord(user));
  await answerPrompts(wanted);
}

export async function buy(name: string, ending: PaymentOutcome = 'pays'): Promise<void> {
  world.ending = ending;
  const plan = planNamed(name);
  openPage('SubscriptionPlanDetail', { item: plan });
  await waitUntil(() => !!findButton('FAQ'));
  if (!findButton('Subscribe')) messagesRead.push(getVisibleText());
  findButton('Subscribe')?.click();
  await answerPrompts(name);
  if (getCurrentPage() !== 'PersonalDetails') return;
  await signIn(NUMBER, name);
  openPage(phone.name === 'ios' ? 'InApp' : 'PurchaseRazorPay', { plansData: plan });
  await answerPrompts(name);
}

/** Cancels the first plan that the app lists. */
export async function cancel(): Promise<void> {
  const { app } = phone;
  let news = '';
  const end = async () => {
    const [plan] = (await app.refreshPlans()) ?? [];
    news = plan ? `${plan.name} is ${await app.cancelPlan(plan)}` : 'No plan to cancel';
  };
  void end();
  await waitUntil(() => !!news);
  messagesRead.push(news);
}

/** Looks up the plans that include a service. */
export async function findPlansWith(service: string): Promise<void> {
  openPage('MySubscription', { partnerDetails: serviceNamed(service) });
  await waitUntil(() => !!findButton('View All Plans'));
  messagesRead.push(getVisibleText());
}
