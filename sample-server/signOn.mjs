import { createHmac, randomUUID, timingSafeEqual } from 'node:crypto';
import { BadRequest } from './http/readRequest.mjs';
import { reply } from './http/router.mjs';
import { idFor } from './catalogue/random.mjs';

// The value of SECRET_KEY in the project's sample settings.
const SIGNATURE_KEY = process.env.EXPO_PUBLIC_SECRET_KEY ?? 'sample-signature-key';

/** The body contains the signed text, and the header its HMAC-SHA256 in hexadecimal. */
function checkSignature({ headers, body }) {
  const { authPayload, ...fields } = body ?? {};
  const signed = createHmac('sha256', SIGNATURE_KEY)
    .update(authPayload ?? '')
    .digest('hex');
  const given = String(headers['x-authorization'] ?? '');
  const isGenuine =
    given.length === signed.length && timingSafeEqual(Buffer.from(given), Buffer.from(signed));
  // A signature for some other text proves nothing.
  const isAboutBody =
    authPayload === undefined ? Object.keys(fields).length === 0 : authPayload === JSON.stringify(fields);
  if (!isGenuine || !isAboutBody) throw new BadRequest(401, 'The signature does not fit the request');
}

const refuse = (text, data) => ({ success: false, message: { text }, data });
const accept = (data = {}, text = '') => ({ success: true, message: { text }, data });

const addressOf = (body) => String(body?.cellNumber ?? body?.email ?? '');

/** Sends a random code. Tests read it from the message log. */
export function sendCode(state, to, purpose) {
  const code = String(100000 + Math.floor(Math.random() * 900000));
  state.codes.set(to, code);
  const text = `${code} is your code for Strimzo. It is valid for 10 minutes.`;
  state.sms.push({ to, purpose, code, text, sentAt: new Date().toISOString() });
  state.onMessage?.({ to, text });
}

export const isRightCode = (state, body) => {
  const to = addressOf(body);
  const isRight = state.codes.has(to) && state.codes.get(to) === String(body?.otp);
  if (isRight) state.codes.delete(to);
  return isRight;
};

export function openAccount(state, address, more = {}) {
  const account = state.accounts.get(address) ?? {
    clientId: idFor('client', address),
    name: '',
    email: address.includes('@') ? address : '',
    cellNumber: address.includes('@') ? '' : address,
    contactNumber: address.includes('@') ? '' : address,
    profile_url: '',
    registered: true,
    isOnboarded: false,
    isMergeable: false,
    isDummyUser: false,
  };
  Object.assign(account, more);
  state.accounts.set(address, account);
  return account;
}

/** Passwords never leave the server. */
const userData = ({ password: _password, ...user }) => user;

const tokenStart = ({ clientId }) => `sample-token-${clientId}/`;
/** Each sign-in has its own token, so that one device can be signed out without the others. */
const signIn = (account) =>
  reply(200, accept(userData(account)), { authorization: tokenStart(account) + randomUUID() });
const accountOfToken = (state, { authorization = '' }) =>
  [...state.accounts.values()].find((account) => authorization.startsWith(tokenStart(account)));

const ask = ({ body, state }) => {
  const to = addressOf(body);
  if (!to) return refuse('Please enter a valid mobile number or email address.');
  const registered = state.accounts.has(to);
  if (!registered) sendCode(state, to, 'SIGN_UP');
  return accept({ registered, isMergeable: false });
};

const generateCode = ({ body, state }) => {
  const to = addressOf(body);
  if (!to) return refuse('Please enter a valid mobile number or email address.');
  sendCode(state, to, body.otpFor ?? 'LOGIN');
  return { ...accept({}, 'The code is on its way.'), isMergeable: false };
};

const WRONG_CODE = 'Please enter a valid OTP.';

const register = ({ body, state }) => {
  const address = addressOf(body);
  if (state.accounts.has(address)) {
    return refuse('This mobile number is already registered with us.', userData(state.accounts.get(address)));
  }
  if (!isRightCode(state, body)) return refuse(WRONG_CODE);
  return signIn(
    openAccount(state, address, { name: body.name ?? '', email: body.email ?? body.email_id ?? '' }),
  );
};

export const signInWithCode = ({ body, state }) => {
  if (!isRightCode(state, body)) return refuse(WRONG_CODE);
  const account = openAccount(state, addressOf(body));
  // A sign-in can name an account that has no name yet, but never renames one.
  account.name ||= body.full_name ?? '';
  return signIn(account);
};

export const signInWithPassword = ({ body, state }) => {
  const account = state.accounts.get(addressOf(body));
  if (!account?.password || account.password !== body.password) return refuse('Incorrect password.');
  return signIn(account);
};

const setPassword = ({ body, headers, state }) => {
  const account = accountOfToken(state, headers);
  if (!account) return refuse('Please sign in again.');
  if (!body?.password || body.password !== body.repeatPassword) return refuse('The passwords don’t match.');
  account.password = body.password;
  return accept(userData(account), 'Your password has been saved.');
};

const saveSocialProfile = ({ body, state }) => {
  const id = body?.userId ?? body?.appleId;
  if (!id) return refuse('The profile cannot be read.');
  return signIn(
    openAccount(state, `${body.source}:${id}`, { name: body.name ?? '', email: body.email ?? '' }),
  );
};

const findAppleAccount = ({ headers, state }) => {
  const account = state.accounts.get(`A:${headers.authorization}`);
  return account ? signIn(account) : reply(404, refuse('There’s no account for this Apple ID.'));
};

const operations = {
  'POST sign-on/v4/email/home': ask,
  'POST sign-on/v4/mobile/home': ask,
  'POST sign-on/v3/email/generateOtp': generateCode,
  'POST sign-on/v3/mobile/generateOtp': generateCode,
  'POST sign-on/v3/email/registration/verifyOtp': register,
  'POST sign-on/v3/mobile/registration/verifyOtp': register,
  'POST sign-on/v3/email/login/viaOtp': signInWithCode,
  'POST sign-on/v3/mobile/login/viaOtp': signInWithCode,
  'POST sign-on/v3/email/login/viaPassword': signInWithPassword,
  'POST sign-on/v3/mobile/login/viaPassword': signInWithPassword,
  'POST sign-on/v3/email/forgotPassword/verifyOtp': signInWithCode,
  'POST sign-on/v3/mobile/forgotPassword/verifyOtp': signInWithCode,
  'POST sign-on/v3/setPassword': setPassword,
  'POST sign-on/v3/updatePassword': setPassword,
  'POST sign-on/v3/save': saveSocialProfile,
  'GET sign-on/v3/authenticateAppleId': findAppleAccount,
  'POST sign-on/v3/logout': () => accept({}, 'Signed out'),
};

export const signOnRoutes = Object.fromEntries(
  Object.entries(operations).map(([key, answer]) => [
    key,
    (request) => {
      checkSignature(request);
      return answer(request);
    },
  ]),
);
