import { useEffect, useEffectEvent, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { showLoginRequiredIfExpired } from '@/account/loginRequired';
import { refreshPlansWithRetry } from '@/account/plans/userPlans';
import { useLogout } from '@/account/useLogout';
import { createSameUserCheck } from '@/api/authStorage';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { composeFeedbackMail } from '@/components/feedback/feedbackMail';
import {
  AppleBillingNote,
  remindToCancelWithApple,
  explainHowToStopRenewal,
} from '@/components/plan/AppleBillingNote';
import { ButtonPair } from '@/components/ui/button/ButtonPair';
import { useConfirmation } from '@/components/ui/popup/useConfirmation';
import { AppText } from '@/components/ui/text/AppText';
import { AnnouncedText } from '@/components/ui/text/AnnouncedText';
import { Loader } from '@/components/ui/loading/Loader';
import { actionDispatch } from '@/context-store/contextStore';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { config } from '@/platform/config';
import { setSyncSubscriptionScreen } from '@/store/actions/user';
import { store } from '@/store/store';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { showErrorMessage, TRY_AGAIN } from '@/utils/flashMessages';
import { PlanPageLayout } from '../PlanPageLayout';
import { cancelPlan, isBeingCancelled } from './cancelPlan';
import { formatPlanDate } from './formatPlanDate';

const CANCELLING_TEXT = 'Cancelling your membership.\nThis can take a few seconds.';
const SUCCESS_TEXT = 'Your membership has been cancelled. We hope to have you back soon.';

const MAIL_LINK_PROPS = {
  accessibilityRole: 'link',
  onPress: () => void composeFeedbackMail({ isProblemReport: true }),
} as const;

/** Explains what happens when the user cancels a plan, and cancels it once they confirm. */
export function CancelSubscriptionScreen() {
  const navigation = useAppNavigation();
  const [endSession] = useLogout();
  const { plan = {} } = usePageParams<'CancelSubscription'>();
  const [isCancelling, setIsCancelling] = useState(() => isBeingCancelled(plan));
  const confirm = useConfirmation();

  const reportEvent = (event: string, eventAction: string) =>
    analyticsTracker.track(event, {
      eventAction,
      eventLabel: plan.name ?? '',
      eventValue: plan.plan_code ?? '',
    });

  const cancel = async () => {
    const isSameUser = createSameUserCheck();
    setIsCancelling(true);
    let outcome;
    try {
      outcome = await cancelPlan(plan);
    } catch (error) {
      const isSignInExpired = await showLoginRequiredIfExpired(error, endSession);
      setIsCancelling(false);
      if (isSignInExpired) return;
      navigation.whenVisible(() => showErrorMessage(TRY_AGAIN));
      // The server may have cancelled the plan, even though its response was lost.
      return void refreshPlansWithRetry();
    }
    if (!isSameUser()) return;
    if (outcome === 'stillRenewing')
      return navigation.whenVisible(() => {
        navigation.goBack();
        explainHowToStopRenewal(plan.name);
      });
    refreshPlansWithRetry();
    dispatchBoth('UPDATE_HOME_SYNC_STATUS', true);
    store.dispatch(setSyncSubscriptionScreen(true));
    actionDispatch('SET_PLAN_CANCEL_SUCCESS_BANNER', { show: true, description: SUCCESS_TEXT });
    navigation.whenVisible(() => {
      navigation.navigate('HomeScreen');
      remindToCancelWithApple(plan.name);
    });
  };
  const resumeCancellation = useEffectEvent(() => {
    if (isCancelling) void cancel();
  });
  useEffect(() => resumeCancellation(), []);

  const confirmCancellation = () => {
    confirm({ message: 'Are you sure you want to cancel?', cancelLabel: 'No', confirmLabel: 'Yes' }, cancel);
    reportEvent('subscription_cancellation_complete', 'initial_cancel_cta_click');
  };
  const keepPlan = () => {
    navigation.goBack();
    reportEvent('cancel_membership_page_activity', 'cancellation_not_done');
  };

  if (isCancelling)
    return (
      <PlanPageLayout>
        <View style={styles.loading}>
          <Loader size={35} />
          <AnnouncedText text={CANCELLING_TEXT} style={[styles.text, styles.loadingText]} />
        </View>
      </PlanPageLayout>
    );
  return (
    <PlanPageLayout onClose={navigation.goBack}>
      <ScrollView contentContainerStyle={styles.content}>
        <AppText text={UI_TEXT.finishedWatching} fontStyle="bold" heading="page" style={styles.heading} />
        <AppText text={UI_TEXT.cancelMemberShiptext} style={styles.text} />
        <AppText text={UI_TEXT.feedbackText1} style={styles.text}>
          <AppText text={config.SUPPORT_EMAIL} style={styles.emailLink} textProps={MAIL_LINK_PROPS} />
          {` ${UI_TEXT.feedbackText2}`}
        </AppText>
        <AppText text={UI_TEXT.subsCanceltext1} fontStyle="bold" style={styles.subheading} />
        <AppText text={UI_TEXT.subsCanceltext2} style={styles.text}>
          {!!plan.expiry && (
            <>
              {' i.e on '}
              <AppText text={formatPlanDate(plan.expiry)} fontStyle="medium" style={null} />
            </>
          )}
        </AppText>
        <AppleBillingNote style={styles.text} />
        <AppText text={UI_TEXT.subsCanceltext3} style={styles.text} />
        <AppText text={UI_TEXT.subsCanceltext4} style={styles.text}>
          <AppText text={UI_TEXT.subsCanceltext5} fontStyle="medium" style={null} />
          {UI_TEXT.subsCanceltext6}
        </AppText>
      </ScrollView>
      <ButtonPair
        secondary={{ text: UI_TEXT.notNow, onPress: keepPlan }}
        primary={{ text: UI_TEXT.cancelMembership, onPress: confirmCancellation, isDestructive: true }}
        style={styles.buttons}
      />
    </PlanPageLayout>
  );
}

const styles = StyleSheet.create({
  loading: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: moderateScale(14),
    padding: moderateScale(20),
  },
  loadingText: { textAlign: 'center' },
  content: { gap: moderateScale(14), padding: moderateScale(20), paddingTop: 0 },
  heading: { color: color.black, fontSize: moderateScale(26) },
  text: { color: color.mutedTextOnWhite, fontSize: moderateScale(14), lineHeight: moderateScale(21) },
  emailLink: { textDecorationLine: 'underline' },
  subheading: { marginTop: moderateScale(14), color: color.black, fontSize: moderateScale(16) },
  buttons: { marginHorizontal: moderateScale(20), marginVertical: 16 },
});
