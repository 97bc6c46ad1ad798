import { beforeEach, expect, test, vi } from 'vitest';
import { corvidApi } from '@/api/corvidApi';
import { actionDispatch, contextStore } from '@/context-store/contextStore';
import { getHomeLanguageParam } from '@/context-store/homeLanguages';
import { store } from '@/store/store';
import { getRankedTitles } from '@/utils/title/titleFacts';
import { loadSection, sectionKey } from './sectionTitles';

const film = { strimzo_id: 'f', name: 'Film' };
const series = { strimzo_id: 's', name: 'Series' };
const slot = (key: string) => contextStore.getState().home.widgets.sections[key];

beforeEach(() => localStorage.clear());

test("a row keeps the titles in the server's order", () => {
  const review = { headline: 'Fine' };
  const rank = [
    { order: 2, movie: film },
    { order: 1, show: series, movie: film },
    { review },
    { sport: film },
  ];
  expect(getRankedTitles({ rank })).toEqual([film, series, film]);
  expect(getRankedTitles({})).toEqual([]);
  expect([sectionKey('widget-7'), sectionKey('a-b-c'), sectionKey('Trending')]).toEqual([
    'widget7',
    'ab-c',
    'Trending',
  ]);
});

test('stores a section under its key, and keeps its titles after a failure', async () => {
  const ask = vi.spyOn(corvidApi, 'getSectionData');
  ask.mockResolvedValueOnce({ data: { data: { rank: [{ movie: film }] } } } as never);
  await loadSection('widget-7', false);
  expect(ask).toHaveBeenCalledWith(
    expect.objectContaining({ section: 'widget-7', limit: 10, language: undefined }),
  );
  expect(slot('widget7')).toMatchObject({ data: [film] });
  await vi.waitFor(() => expect(localStorage.getItem('HOME_WIDGETS_widget7')).toContain('Film'));

  ask.mockResolvedValueOnce({} as never);
  await loadSection('widget-7', false);
  expect(slot('widget7')).toMatchObject({ data: [film] });
  expect(localStorage.getItem('HOME_WIDGETS_widget7')).toContain('Film');
});

test('ignores a late answer for other languages', async () => {
  const answerOf = (movie: object) => ({ data: { data: { rank: [{ movie }] } } }) as never;
  let answerLate = () => {};
  const late = new Promise<never>((resolve) => (answerLate = () => resolve(answerOf(film))));
  vi.spyOn(corvidApi, 'getSectionData').mockReturnValueOnce(late).mockResolvedValueOnce(answerOf(series));
  const first = loadSection('Trending', true);
  await loadSection('Trending', true);
  answerLate();
  expect(await first).toBe(true);
  expect(slot('Trending')).toMatchObject({ data: [series] });
});

test('rows by language request all languages until the user has chosen some', () => {
  expect(getHomeLanguageParam(false)).toBeUndefined();
  expect(getHomeLanguageParam(true)).toBe('');

  const data = [{ language: 'Hindi' }, { language: 'Tamil' }];
  store.dispatch({ type: 'FETCH_LANGUAGES_SUCCESS', payload: { data } });
  actionDispatch('UPDATE_RETRIEVE_APP_STATE', { isNonOnboarded: true, isAppStateRetrived: true });
  expect(getHomeLanguageParam(true)).toBe('Hindi,Tamil');
});
