import { expect, test, vi } from 'vitest';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { getPendingFilter } from '@/components/filter/filterPayload';
import { getOnboardingData } from '@/store/selectors';
import { dispatchGlobal, store } from '@/store/store';
import { reportFilterClick } from './refineEvents';

const track = vi.spyOn(analyticsTracker, 'track').mockReturnValue();
const screenView = vi.spyOn(analyticsTracker, 'screenView').mockResolvedValue();

const pageName = 'ForYou';
const [hindi, tamil] = ['Hindi', 'Tamil'].map((language) => ({ strimzo_id: language, language }));

test.each([
  ['no languages if only the preferred ones are selected', [], { eventAction: '||||', eventValue: 0 }, []],
  [
    'all selected languages if the user adds one',
    [tamil],
    { eventAction: '|Hindi,Tamil|||', eventValue: 1 },
    ['/languages/ForYou'],
  ],
])('reports %s', (_case, addedLanguages, event, screenViews) => {
  dispatchGlobal('UPDATE_SELECTED_LANGUAGES', [hindi]);
  dispatchGlobal('LOAD_SELECTED_LANGUAGES');
  for (const item of addedLanguages) dispatchGlobal('FILTER_LANGUGAGES', { pageName, item });
  dispatchGlobal('APPLY_REFINE_FILTER', getPendingFilter(getOnboardingData(store.getState()), pageName));
  reportFilterClick(pageName);
  expect(track).toHaveBeenLastCalledWith('refine_apply', { ...event, eventLabel: pageName });
  expect(screenView.mock.calls.map(([name]) => name)).toEqual(screenViews);
});
