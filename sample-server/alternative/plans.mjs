import { reply } from '../http/router.mjs';

const CANCELLATION_DELAY = 4000;
const INDIAN_TIME_OFFSET = 5.5 * 60 * 60 * 1000;
const getIndianDate = (date) => new Date(Date.parse(date) + INDIAN_TIME_OFFSET).toISOString().slice(0, 10);

async function getUserPlans({ headers }, next) {
  if (!headers.client_id) return reply(401, { message: 'Please sign in first.' });
  const { plans } = (await next()).body;
  if (plans.length === 0) return reply(204, '');
  return reply(200, {
    plans: plans.map((plan) => ({
      ...plan,
      status: plan.status.toUpperCase(),
      expiry: getIndianDate(plan.expiry),
      free_plan: 0,
    })),
  });
}

function cancelPlan(_request, next) {
  setTimeout(next, CANCELLATION_DELAY);
  return reply(202, 'Accepted');
}

export const planHandlers = {
  'GET content/v4.1/mobile/plansubscribe/getusersubscription': getUserPlans,
  'DELETE content/v4.1/web/plansubscribe/cancelsubscription': cancelPlan,
};
