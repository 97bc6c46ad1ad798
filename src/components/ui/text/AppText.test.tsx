import { act } from 'react';
import { PixelRatio } from 'react-native';
import { createRoot } from 'react-dom/client';
import { afterEach, expect, test, vi } from 'vitest';
import { platformName } from '@/platform/platformName';
import { AppText } from './AppText';

vi.mock('@/platform/platformName', () => ({ platformName: vi.fn() }));
Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });
afterEach(() => vi.restoreAllMocks());

const STYLE = { fontSize: 10, lineHeight: 20, letterSpacing: 1 };

test.each([
  ["doesn't enlarge text at Android's normal font scale", 'android', 1, ['10px', '20px', '1px']],
  ['lets Android enlarge text by a factor of up to 1.3', 'android', 1.3, ['10px', '20px', '1px']],
  [
    'on Android, enlarges text, line height and letter spacing by a factor of 1.3 at most',
    'android',
    2,
    ['13px', '26px', '1.3px'],
  ],
  ['lets iOS enlarge text', 'ios', 2, ['10px', '20px', '1px']],
] as const)('%s', (_case, platform, scale, sizes) => {
  vi.mocked(platformName).mockReturnValue(platform);
  vi.spyOn(PixelRatio, 'getFontScale').mockReturnValue(scale);
  const container = document.createElement('div');
  const root = createRoot(container);
  act(() =>
    root.render(
      <AppText text="Rated " style={STYLE}>
        <AppText text="8" style={{ color: 'red' }} />
      </AppText>,
    ),
  );
  const [outer, inner] = [...container.querySelectorAll<HTMLElement>('[dir], span')].map(
    ({ style }) => style,
  );
  expect([outer.fontSize, outer.lineHeight, outer.letterSpacing]).toEqual(sizes);
  // Nested text inherits what it doesn't set itself.
  expect([inner.fontSize, inner.lineHeight]).toEqual(['', '']);
  act(() => root.unmount());
});

test('ignores a quick second tap on a link that just appeared', () => {
  const container = document.createElement('div');
  const root = createRoot(container);
  const pressed: string[] = [];
  const link = (name: string) => <AppText text={name} textProps={{ onPress: () => pressed.push(name) }} />;
  for (const name of ['Sign In', 'Terms']) {
    act(() => root.render(<div key={name}>{link(name)}</div>));
    const tap = Object.assign(new MouseEvent('click', { bubbles: true }), { pageX: 100, pageY: 100 });
    act(() => void container.querySelector('[dir]')!.dispatchEvent(tap));
  }
  expect(pressed).toEqual(['Sign In']);
  act(() => root.unmount());
});
