import { createHmac, randomUUID, timingSafeEqual } from 'node:crypto';
import { RequestError } from './http/readRequest.mjs';
import { reply } from './http/router.mjs';
import { createId } from './catalogue/random.mjs';

// The fallback is the value in .env.
const SIGNATURE_KEY = process.env.EXPO_PUBLIC_SECRET_KEY ?? 'sample-signature-key';

/** Checks the signature in `x-authorization`: the HMAC-SHA256 of the text in `authPayload`, in hexadecimal. */
function checkSignature({ headers, body }) {
  const { authPayload, ...fields } = body ?? {};
  const expectedSignature = createHmac('sha256', SIGNATURE_KEY)
    .update(authPayload ?? '')
    .digest('hex');
  const sentSignature = String(headers['x-authorization'] ?? '');
  const isGenuine =
    sentSignature.length === expectedSignature.length &&
    timingSafeEqual(Buffer.from(sentSignature), Buffer.from(expectedSignature));
  // Without this check, a valid signature could be reused with other fields.
  const matchesBody =
    authPayload === undefined ? Object.keys(fields).length === 0 : authPayload === JSON.stringify(fields);
  if (!isGenuine || !matchesBody) throw new RequestError(401, 'The signature does not match the request');
}

const createRefusalBody = (text, data) => ({ success: false, message: { text }, data });
const createSuccessBody = (data = {}, text = '') => ({ success: true, message: { text }, data });

/** Returns the phone number or email address in a request, or "" if it has none. */
const getIdentifier = (body) => String(body?.cellNumber ?? body?.email ?? '');

/** Pretends to send a random code: stores the message for tests, and passes it to `onMessage`. */
export function sendCode(state, recipient, purpose) {
  const code = String(100000 + Math.floor(Math.random() * 900000));
  state.codes.set(recipient, code);
  const text = `${code} is your code for Strimzo. It is valid for 10 minutes.`;
  state.codeMessages.push({ to: recipient, purpose, code, text, sentAt: new Date().toISOString() });
  state.onMessage?.({ to: recipient, text });
}

/** Checks the code entered by the user. A correct code can only be used once. */
export const verifyCode = (state, recipient, code) => {
  const isCorrect = state.codes.has(recipient) && state.codes.get(recipient) === String(code);
  if (isCorrect) state.codes.delete(recipient);
  return isCorrect;
};

/** The identifier is a phone number, an email address or, for a social profile, "<source>:<id>". */
export function upsertAccount(state, identifier, fields = {}) {
  const account = state.accounts.get(identifier) ?? {
    clientId: createId('client', identifier),
    name: '',
    email: identifier.includes('@') ? identifier : '',
    cellNumber: identifier.includes('@') ? '' : identifier,
    contactNumber: identifier.includes('@') ? '' : identifier,
    profile_url: '',
    registered: true,
    isOnboarded: false,
    isMergeable: false,
    isDummyUser: false,
  };
  Object.assign(account, fields);
  state.accounts.set(identifier, account);
  return account;
}

/** Removes the password, which must not leave the server. */
const omitPassword = ({ password: _password, ...account }) => account;

const getTokenPrefix = ({ clientId }) => `sample-token-${clientId}/`;
/** Each sign-in has its own token, so that one device can be signed out without the others. */
const signIn = (account) =>
  reply(200, createSuccessBody(omitPassword(account)), {
    authorization: getTokenPrefix(account) + randomUUID(),
  });
const findAccountByToken = (state, { authorization = '' }) =>
  [...state.accounts.values()].find((account) => authorization.startsWith(getTokenPrefix(account)));

const startSignInOrSignUp = ({ body, state }) => {
  const identifier = getIdentifier(body);
  if (!identifier) return createRefusalBody('Please enter a valid mobile number or email address.');
  const registered = state.accounts.has(identifier);
  if (!registered) sendCode(state, identifier, 'SIGN_UP');
  return createSuccessBody({ registered, isMergeable: false });
};

const sendRequestedCode = ({ body, state }) => {
  const identifier = getIdentifier(body);
  if (!identifier) return createRefusalBody('Please enter a valid mobile number or email address.');
  sendCode(state, identifier, body.otpFor ?? 'LOGIN');
  return { ...createSuccessBody({}, 'The code is on its way.'), isMergeable: false };
};

const WRONG_CODE_MESSAGE = 'Please enter a valid OTP.';

const register = ({ body, state }) => {
  const identifier = getIdentifier(body);
  if (state.accounts.has(identifier)) {
    return createRefusalBody(
      'This mobile number is already registered with us.',
      omitPassword(state.accounts.get(identifier)),
    );
  }
  if (!verifyCode(state, identifier, body?.otp)) return createRefusalBody(WRONG_CODE_MESSAGE);
  return signIn(
    upsertAccount(state, identifier, {
      name: body.name ?? '',
      email: body.email ?? body.email_id ?? '',
    }),
  );
};

export const signInWithCode = ({ body, state }) => {
  const identifier = getIdentifier(body);
  if (!verifyCode(state, identifier, body?.otp)) return createRefusalBody(WRONG_CODE_MESSAGE);
  const account = upsertAccount(state, identifier);
  // A sign-in may add a missing name, but must not change an existing one.
  account.name ||= body.full_name ?? '';
  return signIn(account);
};

export const signInWithPassword = ({ body, state }) => {
  const account = state.accounts.get(getIdentifier(body));
  if (!account?.password || account.password !== body.password)
    return createRefusalBody('Incorrect password.');
  return signIn(account);
};

const setPassword = ({ body, headers, state }) => {
  const account = findAccountByToken(state, headers);
  if (!account) return createRefusalBody('Please sign in again.');
  if (!body?.password || body.password !== body.repeatPassword)
    return createRefusalBody('The passwords don’t match.');
  account.password = body.password;
  return createSuccessBody(omitPassword(account), 'Your password has been saved.');
};

const signInWithSocialProfile = ({ body, state }) => {
  const id = body?.userId ?? body?.appleId;
  if (!id) return createRefusalBody('The profile cannot be read.');
  return signIn(
    upsertAccount(state, `${body.source}:${id}`, { name: body.name ?? '', email: body.email ?? '' }),
  );
};

/** The `authorization` header is the Apple ID, which `signInWithSocialProfile` has saved as "A:<id>". */
const signInWithAppleId = ({ headers, state }) => {
  const account = state.accounts.get(`A:${headers.authorization}`);
  return account ? signIn(account) : reply(404, createRefusalBody('There’s no account for this Apple ID.'));
};

const handlers = {
  'POST sign-on/v4/email/home': startSignInOrSignUp,
  'POST sign-on/v4/mobile/home': startSignInOrSignUp,
  'POST sign-on/v3/email/generateOtp': sendRequestedCode,
  'POST sign-on/v3/mobile/generateOtp': sendRequestedCode,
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
  'POST sign-on/v3/save': signInWithSocialProfile,
  'GET sign-on/v3/authenticateAppleId': signInWithAppleId,
  'POST sign-on/v3/logout': () => createSuccessBody({}, 'Signed out'),
};

export const signOnRoutes = Object.fromEntries(
  Object.entries(handlers).map(([key, handler]) => [
    key,
    (request) => {
      checkSignature(request);
      return handler(request);
    },
  ]),
);
