import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, test, vi } from 'vitest';
import { useWidgetLoad } from './widgetOutcomes';

vi.mock('@react-navigation/native', async () => ({
  NavigationContext: (await import('react')).createContext(undefined),
}));
(globalThis as { IS_REACT_ACT_ENVIRONMENT?: boolean }).IS_REACT_ACT_ENVIRONMENT = true;

test('a widget keeps its place while it reloads for another user', async () => {
  const seen: string[] = [];
  let answer: (isThere: boolean) => void;
  const load = () => new Promise<boolean>((resolve) => (answer = resolve));
  function Widget({ isShown, person }: { isShown: boolean; person: string }) {
    seen.push(useWidgetLoad(load, isShown, person));
    return null;
  }
  const root = createRoot(document.createElement('div'));
  const draw = (isShown: boolean, person: string) =>
    act(async () => root.render(<Widget {...{ isShown, person }} />));

  await draw(false, 'guest');
  await act(async () => answer(true));
  await draw(true, 'guest');
  seen.length = 0;
  await draw(false, 'Ashalata');
  expect(new Set(seen)).toEqual(new Set(['coming']));
  await act(async () => answer(true));
  expect(seen.at(-1)).toBe('empty');
});
