import { asReply } from '../http/router.mjs';
import { signInWithCode, signInWithPassword } from '../signOn.mjs';

// A purchase in the app store can make an account of its own; signing in here joins its plans with the user's.
const joined = (signIn) => (request) => {
  const { body: answer, headers } = asReply(signIn(request));
  if (answer.success) {
    const bought = request.state.personWithId(String(request.body.dummy_client_id));
    const user = request.state.personWithId(answer.data.clientId);
    // The current plan comes first, and one that has ended is not current.
    const hasEnded = ({ status }) => status === 'cancelled';
    user.plans = [...user.plans, ...bought.plans.splice(0)].sort((a, b) => hasEnded(a) - hasEnded(b));
  }
  return { ...answer, headers };
};

const withCode = joined(signInWithCode);
const withPassword = joined(signInWithPassword);

export const purchasedAccountRoutes = {
  'POST content/v2.1/mobile/user/viaOtp': (request) => ({ data: withCode(request) }),
  'POST content/v2.1/mobile/user/viaPassword': (request) => {
    const answer = withPassword(request);
    return { ...answer, message: answer.message.text };
  },
};
