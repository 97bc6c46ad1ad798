import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, test, vi } from 'vitest';
import { useWidgetLoad } from './widgetOutcomes';

vi.mock('@react-navigation/native', async () => ({
  NavigationContext: (await import('react')).createContext(undefined),
}));
(globalThis as { IS_REACT_ACT_ENVIRONMENT?: boolean }).IS_REACT_ACT_ENVIRONMENT = true;

test("keeps a widget's space while it reloads for another user", async () => {
  const outcomes: string[] = [];
  let finishLoad: (hasResponded: boolean) => void;
  const load = () => new Promise<boolean>((resolve) => (finishLoad = resolve));
  function Widget({ isShown, user }: { isShown: boolean; user: string }) {
    outcomes.push(useWidgetLoad(load, isShown, user));
    return null;
  }
  const root = createRoot(document.createElement('div'));
  const renderWidget = (isShown: boolean, user: string) =>
    act(async () => root.render(<Widget {...{ isShown, user }} />));

  await renderWidget(false, 'guest');
  await act(async () => finishLoad(true));
  await renderWidget(true, 'guest');
  outcomes.length = 0;
  await renderWidget(false, 'Ashalata');
  expect(new Set(outcomes)).toEqual(new Set(['loading']));
  await act(async () => finishLoad(true));
  expect(outcomes.at(-1)).toBe('empty');
});
