import { contentEndpoints } from './contentEndpoints';
import type { ApiResult } from './httpClients';
import { mobileLoginViaOtpDummy, mobileLoginViaPasswordDummy } from './purchasedAccountSignIn';

type Endpoints = typeof contentEndpoints;
type Name = keyof Endpoints;

// Screens learn from the refusal's headers whether one of these lists is merely empty.
const KEPT_FIELDS = {
  getWatchlists: ['data', 'syserror'],
  getLikes: ['data', 'error', 'syserror'],
  getHides: ['data', 'error', 'syserror'],
} as const satisfies Partial<Record<Name, readonly (keyof ApiResult<unknown>)[]>>;

type Kept<Operation> = Operation extends keyof typeof KEPT_FIELDS
  ? (typeof KEPT_FIELDS)[Operation][number]
  : 'data' | 'error';

type Facade = {
  [Operation in Name]: (
    ...args: Parameters<Endpoints[Operation]>
  ) => Promise<Pick<Awaited<ReturnType<Endpoints[Operation]>>, Kept<Operation>>>;
};

const operations = Object.entries(contentEndpoints).map(([name, endpoint]) => {
  const fields = KEPT_FIELDS[name as keyof typeof KEPT_FIELDS] ?? ['data', 'error'];
  return [
    name,
    async (...args: never[]) => {
      const result = await (endpoint as (...args: never[]) => Promise<ApiResult<unknown>>)(...args);
      return Object.fromEntries(fields.map((field) => [field, result[field]]));
    },
  ];
});

/** The content API as screens call it. An operation resolves also when the call fails: then it has no `data`. */
export const corvidApi = {
  ...(Object.fromEntries(operations) as Facade),
  mobileLoginViaOtpDummy,
  mobileLoginViaPasswordDummy,
};

export type CorvidApi = typeof corvidApi;
