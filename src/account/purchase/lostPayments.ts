import { useEffect, useState, useSyncExternalStore } from 'react';
import type { PaymentRecord } from '@/constants/records';
import { storage } from '@/platform/storage';
import { store } from '@/store/store';
import { logIfBug } from '@/utils/caughtErrors';
import { createListenerList } from '@/utils/listenerList';
import { currentClientId, isSignedIn } from '../currentUser';
import { knownPlansOf, fetchPlansOf, useUserPlans } from '../plans/userPlans';
import { parsePayment } from './keptPayment';
import { hasPlanSince, termsOf } from './purchaseEnd';
import type { Payment } from './purchaseState';

// The user has paid, but the server has refused the payment, or had no plan for it after a day. It isn't reported
// again, and doesn't hold up other purchases. But the buyer can look up its ID until they have a plan, and sees it
// before they pay again.

const KEY_PREFIX = 'lostPayment ';
const changes = createListenerList();

const isWhole = (kept: PaymentRecord): kept is Payment =>
  !!(kept.id && kept.planCode && kept.planName && kept.clientId && kept.reportTo);

/** The lost payments of all users on this device. Rejects if storage can't be read. */
async function lostPayments(): Promise<Payment[]> {
  const places = (await storage.keys()).filter((place) => place.startsWith(KEY_PREFIX));
  return (await storage.getMany(places)).map(([, text]) => parsePayment(text)).filter(isWhole);
}

export async function keepLost(payment: Payment): Promise<void> {
  await storage.set(KEY_PREFIX + payment.id, JSON.stringify(payment)).catch(logIfBug);
  changes.notify();
}

/** For a payment that has brought a plan, or is reported again. */
export async function forgetLost({ id }: Payment): Promise<void> {
  await storage.remove(KEY_PREFIX + id).catch(logIfBug);
  changes.notify();
}

/** Rejects if storage can't be read. */
export async function lostPaymentsOf(buyer: string): Promise<Payment[]> {
  const own = (await lostPayments()).filter(({ clientId }) => clientId === buyer);
  const settled = own.filter((payment) => hasPlanSince(payment, knownPlansOf(buyer)));
  // Forget them now, or they would be back when that plan ends.
  settled.forEach((payment) => void forgetLost(payment));
  return own.filter((payment) => !settled.includes(payment));
}

/** The lost payments of the current user. */
export function useLostPayments(): Payment[] {
  const plans = useUserPlans();
  const buyer = useSyncExternalStore(store.subscribe, currentClientId);
  const [lost, setLost] = useState<Payment[]>([]);
  useEffect(() => {
    let isCurrent = true;
    const read = () => lostPaymentsOf(buyer).then((found) => isCurrent && setLost(found), logIfBug);
    const stopListening = changes.add(() => void read());
    void read();
    return () => {
      isCurrent = false;
      stopListening();
    };
  }, [buyer, plans]);
  // Don't show the previous user's payments, not even for a moment.
  return lost.filter(({ clientId }) => clientId === buyer);
}

/** Moves a guest's lost payments to the account that they sign in to. */
export async function transferLostPayments(): Promise<void> {
  const ofGuests = (await lostPayments()).filter(({ isGuests }) => isGuests);
  if (ofGuests.length === 0 || !isSignedIn()) return;
  const clientId = currentClientId();
  const termBefore = termsOf(await fetchPlansOf());
  for (const payment of ofGuests) await keepLost({ ...payment, clientId, isGuests: false, termBefore });
}
