import { act } from 'react';
import { AccessibilityInfo } from 'react-native';
import { NavigationContext } from '@react-navigation/native';
import { createRoot } from 'react-dom/client';
import { expect, test, vi } from 'vitest';
import { markVideoPlaying } from '@/utils/playingVideos';
import { markAppCovered } from '@/utils/webPageOverApp';
import { AnnouncedText } from './AnnouncedText';

vi.mock('@react-navigation/native', async () => {
  const { createContext } = await import('react');
  return { NavigationContext: createContext(undefined) };
});
Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

test('announces each message once, as soon as the user can hear it, unless it is gone by then', async () => {
  const announce = vi.spyOn(AccessibilityInfo, 'announceForAccessibility');
  const takeAnnouncements = () => announce.mock.calls.splice(0).flat();
  const focusListeners = new Set<() => void>();
  let isFocused = true;
  const page = {
    isFocused: () => isFocused,
    addListener: (_event: string, listener: () => void) => {
      focusListeners.add(listener);
      return () => focusListeners.delete(listener);
    },
  };
  const focusPage = () => {
    isFocused = true;
    focusListeners.forEach((listener) => listener());
  };
  const root = createRoot(document.createElement('div'));
  const render = (text: string) =>
    act(async () =>
      root.render(
        <NavigationContext value={page as never}>
          <AnnouncedText text={text} />
        </NavigationContext>,
      ),
    );
  for (const text of ['', 'Too short', 'Too short', '', 'Too short', 'Too long']) await render(text);
  expect(takeAnnouncements()).toEqual(['Too short', 'Too short', 'Too long']);

  isFocused = false;
  await render('Out of date');
  await render('Paid');
  expect(takeAnnouncements()).toEqual([]);
  focusPage();
  focusPage();
  expect(takeAnnouncements()).toEqual(['Paid']);

  const uncoverApp = markAppCovered();
  await render('Under a web page');
  expect(takeAnnouncements()).toEqual([]);
  uncoverApp();
  expect(takeAnnouncements()).toEqual(['Under a web page']);

  const endFilm = markVideoPlaying();
  await render('During a film');
  expect(takeAnnouncements()).toEqual([]);
  endFilm();
  await vi.waitFor(() => expect(takeAnnouncements()).toEqual(['During a film']));

  isFocused = false;
  await render('Gone');
  act(() => root.unmount());
  focusPage();
  expect(takeAnnouncements()).toEqual([]);
});
