import { expect, test } from 'vitest';
import type { WhereToWatchEntry } from '@/constants/records';
import {
  firstServiceName,
  getProviders,
  getProvidersLogoUrl,
  isFreeOnYouTube,
  paidOrFree,
  partnerEntry,
  sortProvidersByUserPreference,
} from './titleOffers';

const offer = (name: string, more: WhereToWatchEntry = {}): WhereToWatchEntry => ({
  provider: { name, status: true },
  ...more,
});
const namesOf = (offers: WhereToWatchEntry[]) => offers.map(({ provider }) => provider?.name).join('');

test('only active services are offered, by name or by logo', () => {
  const nameless = { provider: { name: '', logo_url: 'logo', status: 1 } };
  const title = {
    where_to_watch: [{}, offer('Gone', { provider: { name: 'Gone', status: 0 } }), nameless, offer('Tarang')],
  };
  expect(getProviders(title)).toEqual([offer('Tarang')]);
  expect(getProvidersLogoUrl(title)).toEqual([nameless]);
  expect(getProviders(undefined)).toEqual([]);
  expect(firstServiceName(title)).toBe('Tarang');
  expect(firstServiceName({ where_to_watch: [{ provider: { name: 'ZEE5' } }] })).toBe('ZEE5');
});

test.each([
  ['ACE', 'ECABD'],
  ['ace', 'ECABD'],
  ['X', 'ABCDE'],
  ['', 'ABCDE'],
])('with %s chosen, the services stand in the order %s', (chosen, order) => {
  const offers = [...'ABCDE'].map((name) => offer(name));
  const services = [...chosen].map((provider) => ({ provider }));
  expect(namesOf(sortProvidersByUserPreference(offers, [{}, ...services]))).toBe(order);
  expect(namesOf(offers)).toBe('ABCDE');
});

const free = { subscription_type: 'free' };
const paid = { subscription_type: 'subscription' };

test.each([
  ['nothing', [], 'free', false],
  ['a subscription first', [offer('Tarang', paid), offer('YouTube', free)], 'paid', true],
  ['a rental on YouTube', [offer('YouTube', { subscription_type: 'rent' })], 'free', false],
  ['a free offer elsewhere', [{ ...free }, offer('Tarang', free)], 'free', false],
] as const)('price of a title with %s', (_offers, offers, price, onYouTube) => {
  const title = { where_to_watch: [...offers] };
  expect(paidOrFree(title)).toBe(price);
  expect(isFreeOnYouTube(title)).toBe(onYouTube);
});

test('the partner offer is the first one with an id of the partner', () => {
  const playable = offer('ZEE5', { partner_title_id: 'z1' });
  const where_to_watch = [offer('Dust', { partner_title_id: '' }), playable, offer('DocuBay')];
  expect(partnerEntry({ where_to_watch })).toBe(playable);
});
