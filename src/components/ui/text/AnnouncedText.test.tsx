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

test('announces news once, as soon as the user can hear it', async () => {
  const say = vi.spyOn(AccessibilityInfo, 'announceForAccessibility');
  const heard = () => say.mock.calls.splice(0).flat();
  const arrivals = new Set<() => void>();
  let isFocused = true;
  const page = {
    isFocused: () => isFocused,
    addListener: (_focus: string, arrive: () => void) => {
      arrivals.add(arrive);
      return () => arrivals.delete(arrive);
    },
  };
  const arrive = () => {
    isFocused = true;
    arrivals.forEach((tell) => tell());
  };
  const root = createRoot(document.createElement('div'));
  const draw = (text: string) =>
    act(async () =>
      root.render(
        <NavigationContext value={page as never}>
          <AnnouncedText text={text} />
        </NavigationContext>,
      ),
    );
  for (const text of ['', 'Too short', 'Too short', '', 'Too short', 'Too long']) await draw(text);
  expect(heard()).toEqual(['Too short', 'Too short', 'Too long']);

  isFocused = false;
  await draw('Out of date');
  await draw('Paid');
  expect(heard()).toEqual([]);
  arrive();
  arrive();
  expect(heard()).toEqual(['Paid']);

  const uncover = markAppCovered();
  await draw('Under a web page');
  expect(heard()).toEqual([]);
  uncover();
  expect(heard()).toEqual(['Under a web page']);

  const endFilm = markVideoPlaying();
  await draw('During a film');
  expect(heard()).toEqual([]);
  endFilm();
  await vi.waitFor(() => expect(heard()).toEqual(['During a film']));

  isFocused = false;
  await draw('Gone');
  act(() => root.unmount());
  arrive();
  expect(heard()).toEqual([]);
});
