import { act } from 'react';
import { AccessibilityInfo } from 'react-native';
import { NavigationContext } from '@react-navigation/native';
import { createRoot } from 'react-dom/client';
import { expect, test, vi } from 'vitest';
import { ErrorText } from './ErrorText';

vi.mock('@react-navigation/native', async () => {
  const { createContext } = await import('react');
  return { NavigationContext: createContext(undefined) };
});
Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

test('a phone says each error once, and none of a page that nobody sees', async () => {
  const say = vi.spyOn(AccessibilityInfo, 'announceForAccessibility');
  const root = createRoot(document.createElement('div'));
  const draw = (text: string, isFocused = true) =>
    act(async () =>
      root.render(
        <NavigationContext value={{ isFocused: () => isFocused } as never}>
          <ErrorText text={text} />
        </NavigationContext>,
      ),
    );
  for (const text of ['', 'Too short', 'Too short', '', 'Too short', 'Too long']) await draw(text);
  await draw('Unseen', false);
  expect(say.mock.calls.flat()).toEqual(['Too short', 'Too short', 'Too long']);
  act(() => root.unmount());
});
