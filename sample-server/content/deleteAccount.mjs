import { reply } from '../http/router.mjs';
import { verifyCode, sendCode } from '../signOn.mjs';

const REASONS = [
  'I watch less than I used to',
  'The recommendations do not suit me',
  'It costs too much',
  'I have another account',
  'Others',
];

const getDeletionWarning = ({ headers, state }) => ({
  data: {
    products: state
      .getUser(headers)
      .plans.slice(0, 1)
      .flatMap(({ providers = [] }) => providers)
      .map(({ name, logo_url }) => ({ name, logo: logo_url })),
    subscriberText:
      'You’ll permanently lose your watchlist, your likes and what we have learned about your taste. Until you sign up again, you’ll also lose access to these services:',
    nonSubscriberText:
      'You’ll permanently lose your watchlist, your likes and what we have learned about your taste.',
    noteText: 'A deleted account can’t be restored.',
  },
});

/** Sends a code, and stores its recipient, because the request that deletes the account only contains the code. */
const sendDeletionCode = ({ body, headers, state }) => {
  const recipient = body?.mobile || body?.email;
  if (!recipient) return reply(500, { message: 'Please add a mobile number or an email address first.' });
  state.getUser(headers).deletionCodeRecipient = recipient;
  sendCode(state, recipient, 'DELETE_ACCOUNT');
  return { message: 'The code is on its way.' };
};

const deleteAccount = ({ body, headers, state }) => {
  const user = state.getUser(headers);
  const recipient = user.deletionCodeRecipient;
  if (!verifyCode(state, recipient, body?.otp)) return reply(400, { message: 'Please enter a valid OTP.' });
  state.accounts.delete(recipient);
  // Keep only the plans, in case the user signs up again.
  state.users.delete(user.id);
  state.getUserById(user.id).plans = user.plans;
  return { message: 'Your account has been deleted.' };
};

export const deleteAccountRoutes = {
  'GET content/v4.1/mobile/deleteuser/feedback': () => ({
    data: REASONS.map((name, index) => ({ _id: `reason-${index + 1}`, name, previewOrder: index + 1 })),
  }),
  'GET content/v4.1/mobile/deleteuser/products': getDeletionWarning,
  'POST content/v4.1/mobile/deleteuser/generateOtp': sendDeletionCode,
  'POST content/v4.1/mobile/deleteuser/verifyOtp': deleteAccount,
};
