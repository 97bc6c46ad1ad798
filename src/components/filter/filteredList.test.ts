import { expect, test, vi } from 'vitest';
import { corvidApi } from '@/api/corvidApi';
import { SCREENS } from '@/constants/screens';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { askForServiceTitles } from './filteredList';
import { filterAfterPill } from './filterPayload';

test('a quick filter on the page of a service keeps all that the service has in every language', () => {
  const ask = vi.spyOn(corvidApi, 'getAllShows').mockResolvedValue({ error: {}, syserror: null });
  dispatchBoth('UPDATE_SELECTED_LANGUAGES', [{ language: 'Tamil' }]);
  const preferences = getOnboardingData(store.getState());
  const filter = filterAfterPill(preferences, SCREENS.FOR_YOU_SHOWS_AND_MOVIES, 'Shows', false);

  void askForServiceTitles(filter, { name: 'ZEE5' });
  expect(ask).toHaveBeenLastCalledWith(
    expect.objectContaining({ provider: 'ZEE5', content_type: 'show', language: null }),
  );
  void askForServiceTitles({ ...filter, filterByLanguages: [{ language: 'Hindi' }] }, { name: 'ZEE5' });
  expect(ask).toHaveBeenLastCalledWith(expect.objectContaining({ language: 'Hindi' }));
});
