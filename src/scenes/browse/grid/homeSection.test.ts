import { expect, test, vi } from 'vitest';
import { corvidApi } from '@/api/corvidApi';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { actionDispatch } from '@/context-store/contextStore';
import { parseSectionLink, fetchSection } from './homeSection';

test.each([
  ['the website', 'https://www.strimzo.example/home-see-all?section=widget-3&title=Top%20Picks'],
  ['the app', 'strimzo://home-see-all?title=Top+Picks&section=widget-3'],
  ['the AMP website', 'https://www.strimzo.example/amp/home-see-all?section=widget-3&title=Top%20Picks#top'],
])('reads the section and heading from a link to %s', (_case, link) => {
  expect(parseSectionLink(link)).toEqual({ section: 'widget-3', heading: 'Top Picks' });
});

test('decodes special characters in the section of a link', () =>
  expect(parseSectionLink('strimzo://home-see-all?section=Editor%27s%20Choice').section).toBe(
    "Editor's Choice",
  ));

test('returns an empty section if there is no link', () => expect(parseSectionLink('').section).toBe(''));

test.each([
  [
    "in the user's languages for a language-specific section",
    'widget-3',
    { isLanguageSpecific: true },
    'Hindi,English',
  ],
  [
    "in all languages for a section that isn't language-specific",
    'widget-3',
    { isLanguageSpecific: false },
    undefined,
  ],
  [
    'in all languages for free series, even if the section is language-specific',
    'widget_free_shows',
    { isLanguageSpecific: true },
    undefined,
  ],
])('requests titles %s', async (_case, section, options, language) => {
  const getSectionData = vi
    .spyOn(corvidApi, 'getSectionData')
    .mockResolvedValue({ error: {}, syserror: null });
  actionDispatch('UPDATE_ONBOARD_USER_STATE', false);
  dispatchBoth('UPDATE_SELECTED_LANGUAGES', [{ language: 'Hindi' }, { language: 'English' }]);
  expect(await fetchSection(section, { ...options, limit: 50 })).toBeUndefined();
  expect(getSectionData).toHaveBeenLastCalledWith(expect.objectContaining({ section, language, limit: 50 }));
});
