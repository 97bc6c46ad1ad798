import { refreshPlans } from '@/account/plans/userPlans';
import type { PurchaseParams } from '@/constants/pageParams';
import { platformName } from '@/platform/platformName';
import { SOMETHING_WENT_WRONG, showErrorMessage } from '@/utils/flashMessages';
import { continueAfterSignIn } from '../shared/continueAfterSignIn';
import { reportSignInToAnalytics, type SignedInUser } from '../shared/signInSteps';
import { wantsFreePack, type CodeContext } from './codeContext';
import { continueWithCurrentPlans, openPremium } from './activateFreePack';
import { signInVerifiedUser } from './signInVerifiedUser';
import { checkIfConsentUndecided, saveWhatsappConsent } from './whatsappConsent';

/** Signs in a user whose code was correct, and opens the next page. */
export async function completeCodeSignIn(context: CodeContext, user: SignedInUser): Promise<void> {
  if (!(await signInVerifiedUser(context, user))) return;
  reportSignInToAnalytics('mobile+otp');
  await openNextPage(context, user.clientId);
}

async function openNextPage(context: CodeContext, clientId: string): Promise<void> {
  if (wantsFreePack(context)) return continueWithCurrentPlans(context, await refreshPlans());
  if (context.navigatedFrom === 'EnterNoPage') return enableAlertsAndContinue(context, clientId);
  // Without a plan to buy, return to the title that the user wanted to watch, or else open Premium.
  if (!context.isSubscriptionFlow) return continueAfterSignIn(context.navigation, () => openPremium(context));

  const { movieOrShowData, movieORShowSeoURL, navigateBackToDetails } = context.paramsData || {};
  const purchaseParams: PurchaseParams = {
    plansData: context.plansData || undefined,
    movieOrShowData,
    movieORShowSeoURL,
    navigateBackToDetails,
    source: 'verify_otp',
  };
  const isAndroid = platformName() === 'android';
  if (isAndroid) void saveBuyerConsent(context, clientId);
  // The purchase page first checks whether the user already has a suitable plan.
  context.navigation.whenVisible(() =>
    context.navigation.push(isAndroid ? 'PurchaseRazorPay' : 'InApp', purchaseParams),
  );
}

/**
 * Saves whether the buyer wants WhatsApp alerts. Existing users keep their earlier choice if they haven't touched the
 * checkbox, which starts ticked.
 */
async function saveBuyerConsent(context: CodeContext, clientId: string): Promise<void> {
  const { registered, hasToggledAlerts, wantsAlerts } = context;
  const shouldSave = !registered || hasToggledAlerts || (await checkIfConsentUndecided(clientId));
  if (shouldSave) await saveWhatsappConsent(clientId, wantsAlerts);
}

/** Turns on WhatsApp alerts, and thanks the user only if that worked. */
async function enableAlertsAndContinue(
  { navigation, enableWhatsapp = false }: CodeContext,
  clientId: string,
) {
  const wasSaved = await saveWhatsappConsent(clientId, true);
  navigation.whenVisible(() => {
    if (wasSaved) return navigation.navigate('ThankYouScreen', { enableWhatsapp });
    // The user is already signed in, and can try again in the settings.
    showErrorMessage(SOMETHING_WENT_WRONG);
    navigation.returnTo('Settings');
  });
}
