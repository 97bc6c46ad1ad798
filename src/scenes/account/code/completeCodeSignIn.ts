import { refreshPlans } from '@/account/plans/ownPlans';
import type { PurchaseParams } from '@/constants/pageParams';
import { platformName } from '@/platform/platformName';
import { SOMETHING_WENT_WRONG, showErrorMessage } from '@/utils/flashMessages';
import { leaveSignIn } from '../kit/leaveSignIn';
import { trackSignIn, type SignedInUser } from '../kit/signInSteps';
import { wantsFreePack, type CodeRoad } from './codeRoad';
import { leadToFreePack, openPremium } from './freePack';
import { signInVerifiedUser } from './verifiedUser';
import { isConsentOpen, saveWhatsappConsent } from './whatsappConsent';

/** Signs in a user whose code was correct, and leads them back to what they wanted. */
export async function completeCodeSignIn(road: CodeRoad, user: SignedInUser): Promise<void> {
  if (!(await signInVerifiedUser(road, user))) return;
  trackSignIn('mobile+otp');
  await leadOn(road, user.clientId);
}

async function leadOn(road: CodeRoad, clientId: string): Promise<void> {
  if (wantsFreePack(road)) return leadToFreePack(road, await refreshPlans());
  if (road.navigatedFrom === 'EnterNoPage') return switchAlertsOn(road, clientId);
  // Without a plan to buy, Premium comes next, unless the user wanted to watch something.
  if (!road.isSubscriptionFlow) return leaveSignIn(road.navigation, () => openPremium(road));

  const { movieOrShowData, movieORShowSeoURL, navigateBackToDetails } = road.paramsData || {};
  const purchase: PurchaseParams = {
    plansData: road.plansData || undefined,
    movieOrShowData,
    movieORShowSeoURL,
    navigateBackToDetails,
    source: 'verify_otp',
  };
  const isAndroid = platformName() === 'android';
  if (isAndroid) void saveBuyersConsent(road, clientId);
  // The purchase first checks whether one of the user's plans will do.
  road.navigation.whenInFront(() => road.navigation.push(isAndroid ? 'PurchaseRazorPay' : 'InApp', purchase));
}

/** The box starts ticked. Left alone, it doesn't override what a user with an account has chosen before. */
async function saveBuyersConsent(road: CodeRoad, clientId: string): Promise<void> {
  const { registered, hasChosenAlerts, wantsAlerts } = road;
  const isTheirWord = !registered || hasChosenAlerts || (await isConsentOpen(clientId));
  if (isTheirWord) await saveWhatsappConsent(clientId, wantsAlerts);
}

/** Turns on WhatsApp alerts, and thanks the user only if that worked. */
async function switchAlertsOn({ navigation, enableWhatsapp = false }: CodeRoad, clientId: string) {
  const isOn = await saveWhatsappConsent(clientId, true);
  navigation.whenInFront(() => {
    if (isOn) return navigation.navigate('ThankYouScreen', { enableWhatsapp });
    // The user is signed in by then, and can try again with the switch in the settings.
    showErrorMessage(SOMETHING_WENT_WRONG);
    navigation.returnTo('Settings');
  });
}
