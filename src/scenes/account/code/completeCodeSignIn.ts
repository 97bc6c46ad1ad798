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

/** The sign-in of somebody whose code was right, and the way back to what they wanted. */
export async function completeCodeSignIn(road: CodeRoad, user: SignedInUser): Promise<void> {
  if (!(await signInVerifiedUser(road, user))) return;
  trackSignIn('mobile+otp');
  await leadOn(road, user.clientId);
}

async function leadOn(road: CodeRoad, clientId: string): Promise<void> {
  if (wantsFreePack(road)) return leadToFreePack(road, await refreshPlans());
  if (road.navigatedFrom === 'EnterNoPage') return switchAlertsOn(road, clientId);
  // Without a plan to buy, the plans themselves are the next page.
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
  // The purchase begins with the plans of the person, and knows whether one of them does.
  road.navigation.whenInFront(() => road.navigation.push(isAndroid ? 'PurchaseRazorPay' : 'InApp', purchase));
}

/** The box starts ticked. Left alone, it says nothing against what somebody with an account has chosen before. */
async function saveBuyersConsent(road: CodeRoad, clientId: string): Promise<void> {
  const { registered, hasChosenAlerts, wantsAlerts } = road;
  const isTheirWord = !registered || hasChosenAlerts || (await isConsentOpen(clientId));
  if (isTheirWord) await saveWhatsappConsent(clientId, wantsAlerts);
}

/** Thanks only somebody who will get alerts. */
async function switchAlertsOn({ navigation, enableWhatsapp = false }: CodeRoad, clientId: string) {
  const isOn = await saveWhatsappConsent(clientId, true);
  navigation.whenInFront(() => {
    if (isOn) return navigation.navigate('ThankYouScreen', { enableWhatsapp });
    // They are signed in now, and there is a switch for the next try.
    showErrorMessage(SOMETHING_WENT_WRONG);
    navigation.returnTo('Settings');
  });
}
