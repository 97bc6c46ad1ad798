import { toResponse } from '../http/router.mjs';
import { signInWithCode, signInWithPassword } from '../signOn.mjs';

/**
 * Wraps `signIn`, so that it also moves the guest's plans to the user's account. Guests get an account of their own
 * when they buy a plan in the App Store.
 */
const withGuestPlans = (signIn) => (request) => {
  const { body: response, headers } = toResponse(signIn(request));
  if (response.success) {
    const guest = request.state.getUserById(String(request.body.dummy_client_id));
    const user = request.state.getUserById(response.data.clientId);
    // The app expects the current plan first.
    const isCancelled = ({ status }) => status === 'cancelled';
    user.plans = [...user.plans, ...guest.plans.splice(0)].sort((a, b) => isCancelled(a) - isCancelled(b));
  }
  // In this response, the app expects the headers, which contain the token, inside the body.
  return { ...response, headers };
};

const signInGuestWithCode = withGuestPlans(signInWithCode);
const signInGuestWithPassword = withGuestPlans(signInWithPassword);

export const guestAccountRoutes = {
  'POST content/v2.1/mobile/user/viaOtp': (request) => ({ data: signInGuestWithCode(request) }),
  'POST content/v2.1/mobile/user/viaPassword': (request) => {
    const response = signInGuestWithPassword(request);
    return { ...response, message: response.message.text };
  },
};
