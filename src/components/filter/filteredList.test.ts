import { expect, test, vi } from 'vitest';
import { corvidApi } from '@/api/corvidApi';
import { SCREENS } from '@/constants/screens';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { onFlashMessage } from '@/utils/flashMessages';
import { askForServiceTitles, sortList } from './filteredList';
import { appliedFilter, filterAfterPill } from './filterPayload';

test('a quick filter on the page of a service keeps all that the service has in every language', () => {
  const ask = vi.spyOn(corvidApi, 'getAllShows').mockResolvedValue({ error: {}, syserror: null });
  dispatchBoth('UPDATE_SELECTED_LANGUAGES', [{ language: 'Tamil' }]);
  const preferences = getOnboardingData(store.getState());
  const filter = filterAfterPill(preferences, SCREENS.FOR_YOU_SHOWS_AND_MOVIES, 'Shows', false);

  void askForServiceTitles(filter, { name: 'ZEE5' });
  expect(ask).toHaveBeenLastCalledWith(
    expect.objectContaining({ provider: 'ZEE5', content_type: 'show', language: null }),
  );
  // The person's own language is a filter here like any other.
  void askForServiceTitles({ ...filter, filterByLanguages: [{ language: 'Tamil' }] }, { name: 'ZEE5' });
  expect(ask).toHaveBeenLastCalledWith(expect.objectContaining({ language: 'Tamil' }));
});

test('a sort that fails is told, and the order of before stays chosen', async () => {
  vi.spyOn(corvidApi, 'fetchRecommendationsV3').mockResolvedValue({ error: {}, syserror: null });
  const told = new Promise(onFlashMessage);
  const preferences = () => getOnboardingData(store.getState());
  sortList({ ...appliedFilter(preferences(), SCREENS.FOR_YOU), sortType: 'rating' }, 1);
  expect(preferences().refine.forYou).toMatchObject({ sortIndex: 1, sortType: 'rating' });
  expect(await told).toMatchObject({ type: 'danger' });
  expect(preferences().refine.forYou).toMatchObject({ sortIndex: 0, sortType: 'relevance' });
});
