import { useEffect, useEffectEvent, useState } from 'react';
import { isSignInExpired, showLoginRequired } from '@/account/loginRequired';
import { getUserPlans } from '@/account/subscriptionService';
import { corvidApi } from '@/api/corvidApi';
import { actionDispatch } from '@/context-store/contextStore';
import { currentPlanExpired } from '@/store/actions/titles';
import { store } from '@/store/store';

/** Addresses of pages outside the app: `FAQ`, `ABOUT_US`, `SHARE_PLAYSTORE` ... */
export type SupportPagesRecord = Record<string, string>;

async function checkPlan(signOut: () => void): Promise<void> {
  try {
    const [plan] = (await getUserPlans()).data.plans ?? [];
    if (plan) store.dispatch(currentPlanExpired(plan.status === 'cancelled'));
  } catch (error) {
    if (isSignInExpired(error)) showLoginRequired(signOut);
  }
}

/** Loads once. The page waits for the answer, good or bad. */
export function useSupportLinks(signOut: () => void) {
  const [isLoading, setIsLoading] = useState(true);
  const [links, setLinks] = useState<SupportPagesRecord>();

  const loadSupportLinks = useEffectEvent(async () => {
    actionDispatch('INITIATE_FETCH_SUPPORT_PAGES', {});
    const { data: answer } = await corvidApi.getSupportPages();
    if (answer?.data) {
      setLinks(answer.data.results?.[0]);
      void checkPlan(signOut);
    } else {
      actionDispatch('FETCH_SUPPORT_PAGES_FAILURE', {});
    }
    setIsLoading(false);
  });
  useEffect(() => void loadSupportLinks(), []);

  return { isLoading, links };
}
