import { beforeEach, expect, test, vi } from 'vitest';
import { corvidApi } from '@/api/corvidApi';
import { actionDispatch, contextStore } from '@/context-store/contextStore';
import { store } from '@/store/store';
import { loadSection, getSectionKey } from './sectionTitles';

const film = { strimzo_id: 'f', name: 'Film' };
const series = { strimzo_id: 's', name: 'Series' };
const createResponse = (movie: object) => ({ data: { data: { rank: [{ movie }] } } }) as never;
const getSection = (key: string) => contextStore.getState().home.widgets.sections[key];

beforeEach(() => localStorage.clear());

test("replaces a section's titles with those in the response, in the same order", async () => {
  const match = { strimzo_id: 'm', name: 'Match' };
  const review = { headline: 'Fine' };
  const rank = [
    { order: 2, movie: film },
    { order: 1, show: series, movie: film },
    { review },
    { sport: match },
  ];
  const getSectionData = vi.spyOn(corvidApi, 'getSectionData');
  getSectionData.mockResolvedValueOnce({ data: { data: { rank } } } as never);
  await loadSection('Mixed', { isLanguageSpecific: false });
  expect(getSection('Mixed')).toMatchObject({ data: [film, series, match] });

  getSectionData.mockResolvedValueOnce({ data: { data: {} } } as never);
  await loadSection('Mixed', { isLanguageSpecific: false });
  expect(getSection('Mixed')).toMatchObject({ data: [] });
});

test("gets a section's key by removing the first hyphen from its name", () => {
  expect(getSectionKey('widget-7')).toBe('widget7');
  expect(getSectionKey('a-b-c')).toBe('ab-c');
  expect(getSectionKey('Trending')).toBe('Trending');
});

test("saves a section's titles on the device", async () => {
  const getSectionData = vi.spyOn(corvidApi, 'getSectionData').mockResolvedValueOnce(createResponse(film));
  await loadSection('widget-7', { isLanguageSpecific: false });
  expect(getSectionData).toHaveBeenCalledWith(
    expect.objectContaining({ section: 'widget-7', limit: 10, language: undefined }),
  );
  await vi.waitFor(() => expect(localStorage.getItem('HOME_WIDGETS_widget7')).toContain('Film'));
});

test("keeps a section's titles if a reload fails", async () => {
  vi.spyOn(corvidApi, 'getSectionData')
    .mockResolvedValueOnce(createResponse(film))
    .mockResolvedValueOnce({} as never);
  await loadSection('widget-8', { isLanguageSpecific: false });
  expect(getSection('widget8')).toMatchObject({ data: [film] });
  await vi.waitFor(() => expect(localStorage.getItem('HOME_WIDGETS_widget8')).toContain('Film'));

  await loadSection('widget-8', { isLanguageSpecific: false });
  expect(getSection('widget8')).toMatchObject({ data: [film] });
  expect(localStorage.getItem('HOME_WIDGETS_widget8')).toContain('Film');
});

test('ignores a delayed response to an earlier request', async () => {
  let sendDelayedResponse = () => {};
  const delayedResponse = new Promise<never>(
    (resolve) => (sendDelayedResponse = () => resolve(createResponse(film))),
  );
  vi.spyOn(corvidApi, 'getSectionData')
    .mockReturnValueOnce(delayedResponse)
    .mockResolvedValueOnce(createResponse(series));
  const firstLoad = loadSection('Trending', { isLanguageSpecific: true });
  await loadSection('Trending', { isLanguageSpecific: true });
  sendDelayedResponse();
  expect(await firstLoad).toBe(true);
  expect(getSection('Trending')).toMatchObject({ data: [series] });
});

test('requests language-specific rows in all languages before onboarding', async () => {
  const getSectionData = vi.spyOn(corvidApi, 'getSectionData').mockResolvedValue({} as never);
  const getRequestedLanguages = async () => {
    await loadSection('Trending', { isLanguageSpecific: true });
    return getSectionData.mock.lastCall![0]?.language;
  };
  expect(await getRequestedLanguages()).toBe('');

  const data = [{ language: 'Hindi' }, { language: 'Tamil' }];
  store.dispatch({ type: 'FETCH_LANGUAGES_SUCCESS', payload: { data } });
  actionDispatch('UPDATE_RETRIEVE_APP_STATE', { isNonOnboarded: true, isAppStateRetrived: true });
  expect(await getRequestedLanguages()).toBe('Hindi,Tamil');
});
