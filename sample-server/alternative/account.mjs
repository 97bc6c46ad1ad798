import { reply } from '../http/router.mjs';

// Accounts on the alternative server: refusals have an HTTP status, successes have no body, and plans are activated
// seconds after they were promised.

const REFUSED_CODE = 400;
const REFUSED_PASSWORD = 401;
const BOOKING_TIME = 3000;

const done = () => reply(204, '');

const refuseByStatus = async ({ body }, next) => {
  const answer = await next();
  if (answer.body?.success !== false) return answer;
  return { ...answer, status: body?.password ? REFUSED_PASSWORD : REFUSED_CODE };
};

/** Sign-ins that join a purchase put their response into `data`, but refusals come without it. */
const refuseFlat = async (request, next) => {
  const answer = await next();
  const { success, message } = answer.body.data ?? answer.body;
  return success === false ? reply(REFUSED_CODE, { success, message }) : answer;
};

const sayDone = async (_request, next) => {
  const answer = await next();
  return answer.status === 200 ? done() : answer;
};

const giveFreePackLater = async ({ headers, state }, next) => {
  const person = state.person(headers);
  const before = person.plans;
  const answer = await next();
  if (answer.status !== 200) return answer;
  const booked = person.plans;
  person.plans = before;
  setTimeout(() => (person.plans = booked), BOOKING_TIME).unref();
  return reply(200, 'OK', { 'Content-Type': 'text/plain' });
};

/** Returns a 404 for users who have never chosen. */
const findConsent = async (_request, next) => {
  const answer = await next();
  return answer.body.whatsAppNotification === undefined
    ? reply(404, { message: 'No consent found' })
    : answer;
};

export const accountHandlers = {
  'POST sign-on/*': refuseByStatus,
  'POST content/v2.1/mobile/user/viaOtp': refuseFlat,
  'POST content/v2.1/mobile/user/viaPassword': refuseFlat,
  'POST content/v4.1/mobile/ott-trial': giveFreePackLater,
  'POST content/v4.1/mobile/deleteuser/verifyOtp': sayDone,
  'POST content/v3.1/mobile/device-token/verify': sayDone,
  'GET content/v2.1/web/user/whatsappConsentStatus': findConsent,
  'POST content/v2.1/web/user/whatsappConsent': sayDone,
};
