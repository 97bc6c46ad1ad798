import { expect, test, vi } from 'vitest';
import { corvidApi } from '@/api/corvidApi';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { actionDispatch } from '@/context-store/contextStore';
import { parseSectionLink, fetchSection } from './seeAllRequest';

test.each([
  ['the web site', 'https://www.strimzo.example/home-see-all?section=widget-3&title=Top%20Picks'],
  ['the app', 'strimzo://home-see-all?title=Top+Picks&section=widget-3'],
  ['the fast site', 'https://www.strimzo.example/amp/home-see-all?section=widget-3&title=Top%20Picks#top'],
])('reads the section from a link of %s', (_where, link) => {
  expect(parseSectionLink(link)).toEqual({ section: 'widget-3', title: 'Top Picks' });
});

test('decodes the section in a link', () => {
  expect(parseSectionLink('strimzo://home-see-all?section=Editor%27s%20Choice').section).toBe(
    "Editor's Choice",
  );
  expect(parseSectionLink('').section).toBe('');
});

test.each([
  ['widget-3', true, 'Hindi,English'],
  ['widget-3', false, undefined],
  ['widget_free_shows', true, undefined],
])('requests the titles of %s (by language: %s) in %s', async (section, isLanguageSpecific, language) => {
  const ask = vi.spyOn(corvidApi, 'getSectionData').mockResolvedValue({ error: {}, syserror: null });
  actionDispatch('UPDATE_ONBOARD_USER_STATE', false);
  dispatchBoth('UPDATE_SELECTED_LANGUAGES', [{ language: 'Hindi' }, { language: 'English' }]);
  expect(await fetchSection(section, isLanguageSpecific, { limit: 50 })).toBeUndefined();
  expect(ask).toHaveBeenLastCalledWith(expect.objectContaining({ section, language, limit: 50 }));
});
