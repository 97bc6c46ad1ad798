import { reply } from '../http/router.mjs';

const BOOKED_AFTER = 4000;
const INDIAN_TIME = 5.5 * 60 * 60 * 1000;
const dayInIndia = (date) => new Date(Date.parse(date) + INDIAN_TIME).toISOString().slice(0, 10);

/** Returns a 401 without an account and a 204 without a plan. Expiry dates have no time. */
async function ownPlans({ headers }, next) {
  if (!headers.client_id) return reply(401, { message: 'Please sign in first.' });
  const { plans } = (await next()).body;
  if (plans.length === 0) return reply(204, '');
  return reply(200, {
    plans: plans.map((plan) => ({
      ...plan,
      status: plan.status.toUpperCase(),
      expiry: dayInIndia(plan.expiry),
      free_plan: 0,
    })),
  });
}

/** Accepted at once, but booked later by another service. */
function cancelPlan(_request, next) {
  setTimeout(next, BOOKED_AFTER);
  return reply(202, 'Accepted');
}

export const planHandlers = {
  'GET content/v4.1/mobile/plansubscribe/getusersubscription': ownPlans,
  'DELETE content/v4.1/web/plansubscribe/cancelsubscription': cancelPlan,
};
