import { serviceNamed } from '../../../sample-server/catalogue/services.mjs';
import { button, openPage, pageInFront, phone, sight, until } from './phone';
import { ASHA, NUMBER, PASSWORD, planNamed, plansAtServer, restart, world, type Ending } from './world';

// Simulates Asha, who reads every message and answers truthfully.

/** What she has read since this was last emptied. */
export const read: string[] = [];

/** Answers the app's prompts until there are none left. */
export async function goOn(wanted = 'nothing'): Promise<void> {
  // She knows whether her account has the App Store plan.
  const hasApples = (await plansAtServer()).some(
    (plan) => plan.owner === ASHA && plan.subscription_id === world.apples?.id,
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
    read.push(...phone.messages.splice(0));
    const seen = sight();
    const [, presses] = habits.find((habit) => seen.includes(habit[0]) && button(habit[1])) ?? [];
    if (!presses) return world.hasAppEnded;
    if (!seen.startsWith('Sign in required')) read.push(seen);
    button(presses)!.click();
    return true;
  };
  while (await until(act)) {
    if (world.hasAppEnded) await restart();
    world.hasAppEnded = false;
  }
}

export async function signIn(identifier: string, wanted?: string): Promise<void> {
  const { app } = phone;
  if (app.isSignedIn()) return;
  const given = { identifier, isMobile: identifier === NUMBER, secret: PASSWORD };
  const user = app.signedInUser(app.agreed(await app.askToSignIn(given, false)));
  await app.openSession(user);
  app.markSignedIn(app.ownLogin(user));
  await goOn(wanted);
}

export async function buy(name: string, ending: Ending = 'pays'): Promise<void> {
  world.ending = ending;
  const plan = planNamed(name);
  openPage('SubscriptionPlanDetail', { item: plan });
  await until(() => !!button('FAQ'));
  if (!button('Subscribe')) read.push(sight());
  button('Subscribe')?.click();
  await goOn(name);
  if (pageInFront() !== 'PersonalDetails') return;
  await signIn(NUMBER, name);
  openPage(phone.name === 'ios' ? 'InApp' : 'PurchaseRazorPay', { plansData: plan });
  await goOn(name);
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
  await until(() => !!news);
  read.push(news);
}

/** Looks up the plans that include a service. */
export async function lookFor(service: string): Promise<void> {
  openPage('MySubscription', { partnerDetails: serviceNamed(service) });
  await until(() => !!button('View All Plans'));
  read.push(sight());
}
