import { useActivePlan, useHasActiveOrLoadingPlan } from '@/account/plans/useActivePlan';
import { useMissingPlanMessages } from '@/account/purchase/purchase';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { reportSubscriptionStep } from '@/analytics/subscriptionJourney';
import { IMAGES } from '@/theme/images';
import { UI_TEXT } from '@/theme/uiText';
import { useAppNavigation } from '@/utils/appNavigation';
import { MenuSection, type SettingsMenuRow } from './MenuSection';

/**
 * Without an account, users can sign in and see the plans. With one, even a guest account, they can see their own plan
 * or those on sale, and manage their devices.
 */
export function AccountMenu({ hasAccount }: { hasAccount: boolean }) {
  const { navigate, push } = useAppNavigation();
  const plan = useActivePlan();
  const hasPlan = useHasActiveOrLoadingPlan();
  // The "My Subscription" page tells users what has happened to their payment.
  const hasPaymentMessage = useMissingPlanMessages().length > 0;

  const signInRow: SettingsMenuRow = {
    title: 'Sign In',
    icon: IMAGES.signInIcon,
    onPress() {
      push('SignInOrRegister', { source: 'Settings' });
      analyticsTracker.track('sso_signin_cta', { eventAction: 'settings' });
    },
  };
  const plansRow: SettingsMenuRow = {
    title: 'Subscription',
    icon: IMAGES.subscription,
    onPress() {
      reportSubscriptionStep('subscription_journey_started', 'my_profile', {
        eventLabel: '',
        eventValue: '',
      });
      navigate('SubscriptionPlanPage');
    },
  };
  const mySubscriptionRow: SettingsMenuRow = {
    title: 'My Subscription',
    icon: IMAGES.subscription,
    onPress() {
      analyticsTracker.track('my_subscription_page_visited', {
        eventAction: '/my_profile',
        eventLabel: plan?.name ?? '',
        eventValue: plan?.plan_code ?? '',
      });
      navigate('MySubscription');
    },
  };
  const manageDevicesRow: SettingsMenuRow = {
    title: 'Manage Devices',
    icon: IMAGES.manageDevices,
    onPress() {
      analyticsTracker.track('myprofile_item_selection', {
        eventAction: 'manage_devices_click',
        eventLabel: 'Manage Devices',
      });
      navigate('ManageDevices');
    },
  };

  return hasAccount ? (
    <MenuSection
      title={UI_TEXT.subscription}
      rows={[hasPlan || hasPaymentMessage ? mySubscriptionRow : plansRow, manageDevicesRow]}
    />
  ) : (
    <MenuSection title={UI_TEXT.myProfile} rows={[signInRow, plansRow]} />
  );
}
