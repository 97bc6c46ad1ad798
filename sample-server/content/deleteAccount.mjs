import { reply } from '../http/router.mjs';
import { isRightCode, sendCode } from '../signOn.mjs';

const REASONS = [
  'I watch less than I used to',
  'The recommendations do not suit me',
  'It costs too much',
  'I have another account',
  'Others',
];

/** What the user loses. Plans stay with the number or email address that they were bought with. */
const losses = ({ headers, state }) => ({
  data: {
    products: state
      .person(headers)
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

/** Remembers where the code was sent, because the request that confirms it doesn't say so. */
const sendDeletionCode = ({ body, headers, state }) => {
  const to = body?.mobile || body?.email;
  if (!to) return reply(500, { message: 'Please add a mobile number or an email address first.' });
  state.person(headers).deletionCodeTo = to;
  sendCode(state, to, 'DELETE_ACCOUNT');
  return { message: 'The code is on its way.' };
};

const deleteAccount = ({ body, headers, state }) => {
  const person = state.person(headers);
  const email = person.deletionCodeTo;
  if (!isRightCode(state, { email, otp: body?.otp })) {
    return reply(400, { message: 'Please enter a valid OTP.' });
  }
  state.accounts.delete(email);
  state.people.delete(person.id);
  state.personWithId(person.id).plans = person.plans;
  return { message: 'Your account has been deleted.' };
};

export const deleteAccountRoutes = {
  'GET content/v4.1/mobile/deleteuser/feedback': () => ({
    data: REASONS.map((name, index) => ({ _id: `reason-${index + 1}`, name, previewOrder: index + 1 })),
  }),
  'GET content/v4.1/mobile/deleteuser/products': losses,
  'POST content/v4.1/mobile/deleteuser/generateOtp': sendDeletionCode,
  'POST content/v4.1/mobile/deleteuser/verifyOtp': deleteAccount,
};
