import { useEffect, useState, useSyncExternalStore } from 'react';
import type { PaymentRecord } from '@/constants/records';
import { storage } from '@/platform/storage';
import { store } from '@/store/store';
import { noteCaught } from '@/utils/caught';
import { listenerList } from '@/utils/listenerList';
import { currentClientId, isSignedIn } from '../currentUser';
import { knownPlansOf, plansOf, useOwnPlans } from '../plans/ownPlans';
import { paymentIn } from './keptPayment';
import { hasPlanSince, termsOf } from './purchaseEnd';
import type { Payment } from './purchaseState';

// The user has paid, but the server has refused the payment, or had no plan for it after a day. It isn't reported
// again, and doesn't hold up other purchases. But the buyer can look up its ID until they have a plan, and sees it
// before they pay again.

const PLACE = 'lostPayment ';
const changes = listenerList();

const isWhole = (kept: PaymentRecord): kept is Payment =>
  !!(kept.id && kept.planCode && kept.planName && kept.clientId && kept.reportTo);

/** The lost payments of all users on this device. Rejects if storage can't be read. */
async function lostPayments(): Promise<Payment[]> {
  const places = (await storage.keys()).filter((place) => place.startsWith(PLACE));
  return (await storage.getMany(places)).map(([, text]) => paymentIn(text)).filter(isWhole);
}

export async function keepLost(payment: Payment): Promise<void> {
  await storage.set(PLACE + payment.id, JSON.stringify(payment)).catch(noteCaught);
  changes.tell();
}

/** For a payment that has brought a plan, or is reported again. */
export async function forgetLost({ id }: Payment): Promise<void> {
  await storage.remove(PLACE + id).catch(noteCaught);
  changes.tell();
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
  const plans = useOwnPlans();
  const buyer = useSyncExternalStore(store.subscribe, currentClientId);
  const [lost, setLost] = useState<Payment[]>([]);
  useEffect(() => {
    let isCurrent = true;
    const read = () => lostPaymentsOf(buyer).then((found) => isCurrent && setLost(found), noteCaught);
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
export async function takeLostAlong(): Promise<void> {
  const ofGuests = (await lostPayments()).filter(({ isGuests }) => isGuests);
  if (ofGuests.length === 0 || !isSignedIn()) return;
  const clientId = currentClientId();
  const termBefore = termsOf(await plansOf());
  for (const payment of ofGuests) await keepLost({ ...payment, clientId, isGuests: false, termBefore });
}
