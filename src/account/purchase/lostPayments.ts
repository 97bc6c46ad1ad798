import { useEffect, useState, useSyncExternalStore } from 'react';
import type { PaymentRecord } from '@/constants/records';
import { storage } from '@/platform/storage';
import { store } from '@/store/store';
import { logIfBug } from '@/utils/caughtErrors';
import { createListenerList } from '@/utils/listenerList';
import { getCurrentClientId, isSignedIn } from '../currentUser';
import { getLoadedPlans, fetchPlans, useUserPlans } from '../plans/userPlans';
import { parsePayment } from './pendingPayments';
import { hasNewPlanSince, getTermKeys } from './purchaseOutcome';
import type { Payment } from './purchaseState';

// A payment is lost if the user has paid, but the server has refused the payment or hasn't activated a plan within a
// day. Lost payments don't block other purchases. The app doesn't report them again, unless the App Store returns one
// as an unfinished purchase. Until the buyer has a new plan, the app shows them the payment's ID, so that they can ask
// support for help, and warns them before they pay again.

const KEY_PREFIX = 'lostPayment ';
const changeListeners = createListenerList();

const isComplete = (payment: PaymentRecord): payment is Payment =>
  !!(payment.id && payment.planCode && payment.planName && payment.clientId && payment.reportTo);

/** The lost payments of all users on this device. Rejects if storage can't be read. */
async function readAllLostPayments(): Promise<Payment[]> {
  const keys = (await storage.keys()).filter((key) => key.startsWith(KEY_PREFIX));
  return (await storage.getMany(keys)).map(([, text]) => parsePayment(text)).filter(isComplete);
}

export async function saveLostPayment(payment: Payment): Promise<void> {
  await storage.set(KEY_PREFIX + payment.id, JSON.stringify(payment)).catch(logIfBug);
  changeListeners.notify();
}

/** Call this when the user has got a new plan, or when the app reports the payment again. */
export async function forgetLostPayment({ id }: Payment): Promise<void> {
  await storage.remove(KEY_PREFIX + id).catch(logIfBug);
  changeListeners.notify();
}

/** Deletes the lost payments that a new plan makes up for, and returns the rest. Rejects if storage can't be read. */
export async function pruneLostPayments(buyerId: string): Promise<Payment[]> {
  const buyerPayments = (await readAllLostPayments()).filter(({ clientId }) => clientId === buyerId);
  const resolvedPayments = buyerPayments.filter((payment) =>
    hasNewPlanSince(payment, getLoadedPlans(buyerId)),
  );
  // Forget them now. Otherwise, they could reappear when the user's new plan ends.
  resolvedPayments.forEach((payment) => void forgetLostPayment(payment));
  return buyerPayments.filter((payment) => !resolvedPayments.includes(payment));
}

export function useLostPayments(): Payment[] {
  const plans = useUserPlans();
  const buyerId = useSyncExternalStore(store.subscribe, getCurrentClientId);
  const [payments, setPayments] = useState<Payment[]>([]);
  useEffect(() => {
    let isCurrent = true;
    const load = () =>
      pruneLostPayments(buyerId).then((payments) => isCurrent && setPayments(payments), logIfBug);
    const stopListening = changeListeners.add(() => void load());
    void load();
    return () => {
      isCurrent = false;
      stopListening();
    };
  }, [buyerId, plans]);
  // After the user has changed, don't show the previous user's payments while the new ones load.
  return payments.filter(({ clientId }) => clientId === buyerId);
}

/** Moves a guest's lost payments to the account that they sign in to. */
export async function transferLostPayments(): Promise<void> {
  const guestPayments = (await readAllLostPayments()).filter(({ isGuests }) => isGuests);
  if (guestPayments.length === 0 || !isSignedIn()) return;
  const clientId = getCurrentClientId();
  // Save which plans the account already has, because only a new one makes up for the lost payments.
  const termBefore = getTermKeys(await fetchPlans());
  for (const payment of guestPayments)
    await saveLostPayment({ ...payment, clientId, isGuests: false, termBefore });
}
