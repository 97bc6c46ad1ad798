import type { GestureResponderEvent } from 'react-native';
import { beforeEach, expect, test } from 'vitest';
import { forgetLastTap, ignoreAccidentalTaps } from './lastPress';

type Tap = { button: string; at: number; x?: number; y?: number; revealsButtons?: true };

// Each test starts ten seconds after the previous one, so that its first tap doesn't count as a repeated tap.
let start = 0;
beforeEach(() => void (start += 10_000));

const TAP_ON_HOME = { button: 'Home', at: 0 };

test.each<[string, Tap[], handledTaps: string[]]>([
  ['ignores a quick tap on a new page', [TAP_ON_HOME, { button: 'Film', at: 200 }], ['Home']],
  ['accepts a later tap on a new page', [TAP_ON_HOME, { button: 'Film', at: 300 }], ['Home', 'Film']],
  [
    'ignores a quick tap near the first one',
    [TAP_ON_HOME, { button: 'Film', at: 200, x: 115, y: 120 }],
    ['Home'],
  ],
  [
    'accepts a quick tap on a neighbouring button',
    [TAP_ON_HOME, { button: 'Like', at: 200, x: 138 }],
    ['Home', 'Like'],
  ],
  [
    'accepts a quick tap far from the first one',
    [TAP_ON_HOME, { button: 'Film', at: 200, x: 300 }],
    ['Home', 'Film'],
  ],
  // Key presses have no position.
  [
    'accepts a key press right after a tap',
    [TAP_ON_HOME, { button: 'Film', at: 200, x: 0 }],
    ['Home', 'Film'],
  ],
  [
    'accepts quick taps on the same button',
    [TAP_ON_HOME, { button: 'Home', at: 100 }, { button: 'Home', at: 200 }],
    ['Home', 'Home', 'Home'],
  ],
  [
    'ignores every tap on a new page until the user pauses',
    [TAP_ON_HOME, { button: 'Film', at: 200 }, { button: 'Film', at: 400 }],
    ['Home'],
  ],
  [
    'accepts a quick tap on controls that the first tap revealed',
    [
      { button: 'Video', at: 0, revealsButtons: true },
      { button: 'Pause', at: 100 },
      { button: 'Pause', at: 200 },
    ],
    ['Video', 'Pause', 'Pause'],
  ],
  [
    'accepts taps again after a pause',
    [TAP_ON_HOME, { button: 'Film', at: 200 }, { button: 'Film', at: 600 }, { button: 'Film', at: 700 }],
    ['Home', 'Film', 'Film'],
  ],
])('%s', (_case, taps, expected) => {
  const handledTaps: string[] = [];
  for (const { button, at, x = 100, y = 100, revealsButtons } of taps) {
    const touch = { currentTarget: button, nativeEvent: { pageX: x, pageY: y, timestamp: start + at } };
    const handleTap = () => {
      handledTaps.push(button);
      if (revealsButtons) forgetLastTap();
    };
    ignoreAccidentalTaps(handleTap)!(touch as object as GestureResponderEvent);
  }
  expect(handledTaps).toEqual(expected);
});
