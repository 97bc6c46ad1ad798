import { reply } from '../http/router.mjs';

// Accounts on the alternative server: refusals have an HTTP error status, some successful responses aren't JSON, and
// the free pack only becomes active after a few seconds.

const REFUSAL_STATUS = 400;
const PASSWORD_REFUSAL_STATUS = 401;
const ACTIVATION_DELAY = 3000;

const addRefusalStatus = async ({ body }, next) => {
  const response = await next();
  if (response.body?.success !== false) return response;
  return { ...response, status: body?.password ? PASSWORD_REFUSAL_STATUS : REFUSAL_STATUS };
};

/**
 * Sends refusals with an error status, and without the `data` object that the normal server wraps around some of them.
 */
const unwrapRefusal = async (request, next) => {
  const response = await next();
  const { success, message } = response.body.data ?? response.body;
  return success === false ? reply(REFUSAL_STATUS, { success, message }) : response;
};

const removeSuccessBody = async (_request, next) => {
  const response = await next();
  return response.status === 200 ? reply(204, '') : response;
};

const delayFreePack = async ({ headers, state }, next) => {
  const user = state.getUser(headers);
  const previousPlans = user.plans;
  const response = await next();
  if (response.status !== 200) return response;
  const newPlans = user.plans;
  user.plans = previousPlans;
  setTimeout(() => (user.plans = newPlans), ACTIVATION_DELAY).unref();
  return reply(200, 'OK', { 'Content-Type': 'text/plain' });
};

/** Returns a 404 if the user has never given or refused consent. */
const rejectMissingConsent = async (_request, next) => {
  const response = await next();
  return response.body.whatsAppNotification === undefined
    ? reply(404, { message: 'No consent found' })
    : response;
};

export const accountHandlers = {
  'POST sign-on/*': addRefusalStatus,
  'POST content/v2.1/mobile/user/viaOtp': unwrapRefusal,
  'POST content/v2.1/mobile/user/viaPassword': unwrapRefusal,
  'POST content/v4.1/mobile/ott-trial': delayFreePack,
  'POST content/v4.1/mobile/deleteuser/verifyOtp': removeSuccessBody,
  'POST content/v3.1/mobile/device-token/verify': removeSuccessBody,
  'GET content/v2.1/web/user/whatsappConsentStatus': rejectMissingConsent,
  'POST content/v2.1/web/user/whatsappConsent': removeSuccessBody,
};
