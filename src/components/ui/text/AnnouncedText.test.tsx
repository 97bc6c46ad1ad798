import { act } from 'react';
import { AccessibilityInfo } from 'react-native';
import { NavigationContext } from '@react-navigation/native';
import { createRoot } from 'react-dom/client';
import { expect, onTestFinished, test, vi } from 'vitest';
import { markVideoPlaying } from '@/utils/playingVideos';
import { markAppCovered } from '@/utils/webPageOverApp';
import { AnnouncedText } from './AnnouncedText';

vi.mock('@react-navigation/native', async () => {
  const { createContext } = await import('react');
  return { NavigationContext: createContext(undefined) };
});
Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

/** Renders a message on a page that is in front, or covered by another one. */
async function renderMessage(text: string, { isPageFocused = true } = {}) {
  const announce = vi.spyOn(AccessibilityInfo, 'announceForAccessibility');
  const focusListeners = new Set<() => void>();
  let isFocused = isPageFocused;
  const page = {
    isFocused: () => isFocused,
    addListener: (_event: string, listener: () => void) => {
      focusListeners.add(listener);
      return () => focusListeners.delete(listener);
    },
  };
  const root = createRoot(document.createElement('div'));
  const changeMessage = (newText: string) =>
    act(async () =>
      root.render(
        <NavigationContext value={page as never}>
          <AnnouncedText text={newText} />
        </NavigationContext>,
      ),
    );
  onTestFinished(() => act(() => root.unmount()));
  await changeMessage(text);
  return {
    changeMessage,
    removeMessage: () => act(() => root.unmount()),
    focusPage: () => {
      isFocused = true;
      focusListeners.forEach((listener) => listener());
    },
    takeAnnouncements: () => announce.mock.calls.splice(0).flat(),
  };
}

test('announces each new message once', async () => {
  const { changeMessage, takeAnnouncements } = await renderMessage('');
  for (const text of ['Too short', 'Too short', '', 'Too short', 'Too long']) await changeMessage(text);
  expect(takeAnnouncements()).toEqual(['Too short', 'Too short', 'Too long']);
});

test('announces only the latest message when the user returns to the page', async () => {
  const { changeMessage, focusPage, takeAnnouncements } = await renderMessage('Out of date', {
    isPageFocused: false,
  });
  await changeMessage('Paid');
  expect(takeAnnouncements()).toEqual([]);
  focusPage();
  focusPage();
  expect(takeAnnouncements()).toEqual(['Paid']);
});

test('delays announcements while a web page covers the app', async () => {
  const uncoverApp = markAppCovered();
  const { takeAnnouncements } = await renderMessage('Under a web page');
  expect(takeAnnouncements()).toEqual([]);
  uncoverApp();
  expect(takeAnnouncements()).toEqual(['Under a web page']);
});

test('delays announcements while a video is playing', async () => {
  const endFilm = markVideoPlaying();
  const { takeAnnouncements } = await renderMessage('During a film');
  expect(takeAnnouncements()).toEqual([]);
  endFilm();
  await vi.waitFor(() => expect(takeAnnouncements()).toEqual(['During a film']));
});

test("doesn't announce a message that is gone when the user returns", async () => {
  const { removeMessage, focusPage, takeAnnouncements } = await renderMessage('Gone', {
    isPageFocused: false,
  });
  removeMessage();
  focusPage();
  expect(takeAnnouncements()).toEqual([]);
});
