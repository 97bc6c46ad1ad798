import { refreshPlans } from '@/account/plans/userPlans';
import type { PurchaseParams } from '@/constants/pageParams';
import { platformName } from '@/platform/platformName';
import { SOMETHING_WENT_WRONG, showErrorMessage } from '@/utils/flashMessages';
import { continueAfterSignIn } from '../kit/continueAfterSignIn';
import { trackSignIn, type SignedInUser } from '../kit/signInSteps';
import { wantsFreePack, type CodeContext } from './codeContext';
import { continueWithFreePack, openPremium } from './freePack';
import { signInVerifiedUser } from './verifiedUser';
import { hasNeverChosenConsent, saveWhatsappConsent } from './whatsappConsent';

/** Signs in a user whose code was correct, and leads them back to what they wanted. */
export async function completeCodeSignIn(context: CodeContext, user: SignedInUser): Promise<void> {
  if (!(await signInVerifiedUser(context, user))) return;
  trackSignIn('mobile+otp');
  await openNextPage(context, user.clientId);
}

async function openNextPage(context: CodeContext, clientId: string): Promise<void> {
  if (wantsFreePack(context)) return continueWithFreePack(context, await refreshPlans());
  if (context.navigatedFrom === 'EnterNoPage') return enableWhatsappAlerts(context, clientId);
  // Without a plan to buy, Premium comes next, unless the user wanted to watch something.
  if (!context.isSubscriptionFlow) return continueAfterSignIn(context.navigation, () => openPremium(context));

  const { movieOrShowData, movieORShowSeoURL, navigateBackToDetails } = context.paramsData || {};
  const purchase: PurchaseParams = {
    plansData: context.plansData || undefined,
    movieOrShowData,
    movieORShowSeoURL,
    navigateBackToDetails,
    source: 'verify_otp',
  };
  const isAndroid = platformName() === 'android';
  if (isAndroid) void saveBuyerConsent(context, clientId);
  // The purchase first checks whether one of the user's plans will do.
  context.navigation.whenInFront(() =>
    context.navigation.push(isAndroid ? 'PurchaseRazorPay' : 'InApp', purchase),
  );
}

/** The box starts ticked. Left alone, it doesn't override what a user with an account has chosen before. */
async function saveBuyerConsent(context: CodeContext, clientId: string): Promise<void> {
  const { registered, hasChosenAlerts, wantsAlerts } = context;
  const isTheirWord = !registered || hasChosenAlerts || (await hasNeverChosenConsent(clientId));
  if (isTheirWord) await saveWhatsappConsent(clientId, wantsAlerts);
}

/** Turns on WhatsApp alerts, and thanks the user only if that worked. */
async function enableWhatsappAlerts({ navigation, enableWhatsapp = false }: CodeContext, clientId: string) {
  const isOn = await saveWhatsappConsent(clientId, true);
  navigation.whenInFront(() => {
    if (isOn) return navigation.navigate('ThankYouScreen', { enableWhatsapp });
    // The user is signed in by then, and can try again with the switch in the settings.
    showErrorMessage(SOMETHING_WENT_WRONG);
    navigation.returnTo('Settings');
  });
}
