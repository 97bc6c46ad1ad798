import { asReply } from '../http/router.mjs';
import { signInWithCode, signInWithPassword } from '../signOn.mjs';

// Buying in the App Store without signing in creates a guest account. Signing in here moves its plans to the user.
const joined = (signIn) => (request) => {
  const { body: answer, headers } = asReply(signIn(request));
  if (answer.success) {
    const bought = request.state.personWithId(String(request.body.dummy_client_id));
    const user = request.state.personWithId(answer.data.clientId);
    // The current plan comes first, so ended ones go last.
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
