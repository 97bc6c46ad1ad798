import { findService } from '../../../sample-server/catalogue/services.mjs';
import { findButton, openPage, getCurrentRouteName, currentPhone, getVisibleText, waitUntil } from './phone';
import {
  ACCOUNT_ID,
  MOBILE_NUMBER,
  PASSWORD,
  getPlanOnSale,
  fetchServerPlans,
  restartApp,
  simulation,
  type PaymentOutcome,
} from './simulation';

// Simulates a user who reads every message and answers truthfully.

/** The messages read during the current step. */
export const seenMessages: string[] = [];

/**
 * Answers the app's prompts until there are none left. If the app asks which of two plans to keep, the user taps the
 * button that starts with `planChoice`.
 */
export async function answerPrompts(planChoice = 'Keep'): Promise<void> {
  // The user knows whether the App Store plan belongs to the account.
  const hasApplePlanInAccount = (await fetchServerPlans()).some(
    (plan) => plan.owner === ACCOUNT_ID && plan.subscription_id === simulation.applePlan?.id,
  );
  const replies: [prompt: string, button: string][] = [
    ['Sign in required', hasApplePlanInAccount ? 'Continue' : 'Skip'],
    ['You have two plans', planChoice],
    ['You have two plans', 'Keep'],
    ['Before you pay again', 'Continue'],
    ['You already have a plan', currentPhone.platform === 'ios' ? 'Continue' : 'Pay'],
    ['One more step', 'Not Now'],
    ['', 'Keep Browsing'],
    ['', 'Back to the Plan'],
    ['', 'OK'],
  ];
  const answerNextPrompt = () => {
    seenMessages.push(...currentPhone.messages.splice(0));
    const visibleText = getVisibleText();
    const [, button] = replies.find((reply) => visibleText.includes(reply[0]) && findButton(reply[1])) ?? [];
    if (!button) return simulation.hasAppQuit;
    // Leave out the prompt to sign in, because it says nothing about the user's plans.
    if (!visibleText.startsWith('Sign in required')) seenMessages.push(visibleText);
    findButton(button)!.click();
    return true;
  };
  while (await waitUntil(answerNextPrompt)) {
    if (simulation.hasAppQuit) await restartApp();
    simulation.hasAppQuit = false;
  }
}

export async function signIn(identifier: string, planChoice?: string): Promise<void> {
  const { app } = currentPhone;
  if (app.isSignedIn()) return;
  const isMobile = identifier === MOBILE_NUMBER;
  const credentials = { identifier, isMobile, secret: PASSWORD, usesOtp: false };
  const user = app.getUserFromResponse(app.requireSuccess(await app.sendCredentials(credentials)));
  await app.reportSignIn(user);
  app.completeSignIn(app.createLoginRecord(user));
  await answerPrompts(planChoice);
}

export async function buyPlan(name: string, outcome: PaymentOutcome = 'paid'): Promise<void> {
  simulation.paymentOutcome = outcome;
  const plan = getPlanOnSale(name);
  openPage('SubscriptionPlanDetail', { item: plan });
  await waitUntil(() => !!findButton('FAQ'));
  if (!findButton('Subscribe')) seenMessages.push(getVisibleText());
  findButton('Subscribe')?.click();
  const planChoice = `Switch to ${name}`;
  await answerPrompts(planChoice);
  if (getCurrentRouteName() !== 'PersonalDetails') return;
  await signIn(MOBILE_NUMBER, planChoice);
  openPage(currentPhone.platform === 'ios' ? 'InApp' : 'PurchaseRazorPay', { plansData: plan });
  await answerPrompts(planChoice);
}

export async function cancelPlan(): Promise<void> {
  const { app } = currentPhone;
  let result = '';
  const cancelFirstPlan = async () => {
    const [plan] = (await app.refreshPlans()) ?? [];
    if (!plan) result = 'No plan to cancel';
    else if ((await app.cancelPlan(plan)) === 'cancelled') result = `${plan.name} is cancelled`;
    else result = `${plan.name} still renews`;
  };
  void cancelFirstPlan();
  await waitUntil(() => !!result);
  seenMessages.push(result);
}

export async function browsePlansWith(serviceName: string): Promise<void> {
  openPage('MySubscription', { partnerDetails: findService(serviceName) });
  await waitUntil(() => !!findButton('View All Plans'));
  seenMessages.push(getVisibleText());
}
