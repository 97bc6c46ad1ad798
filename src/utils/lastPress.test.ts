import type { GestureResponderEvent } from 'react-native';
import { beforeEach, expect, test } from 'vitest';
import { forgetLastTap, ignoreAccidentalTaps } from './lastPress';

type Tap = { on: string; at: number; x?: number; y?: number; onlyShows?: true };

let start = 0;
beforeEach(() => void (start += 10_000));

const HOME = { on: 'Home', at: 0 };

test.each<[string, Tap[], pressed: string[]]>([
  ['the page that has just come', [HOME, { on: 'Film', at: 200 }], ['Home']],
  ['it, by somebody who has seen it', [HOME, { on: 'Film', at: 300 }], ['Home', 'Film']],
  ['it, a little further on', [HOME, { on: 'Film', at: 200, x: 115, y: 120 }], ['Home']],
  ['the button beside it', [HOME, { on: 'Like', at: 200, x: 138 }], ['Home', 'Like']],
  ['it, somewhere else', [HOME, { on: 'Film', at: 200, x: 300 }], ['Home', 'Film']],
  ['it, by a key', [HOME, { on: 'Film', at: 200, x: 0 }], ['Home', 'Film']],
  ['the same page', [HOME, { on: 'Home', at: 100 }, { on: 'Home', at: 200 }], ['Home', 'Home', 'Home']],
  ['it, by a third tap', [HOME, { on: 'Film', at: 200 }, { on: 'Film', at: 400 }], ['Home']],
  [
    'controls that the first tap has only shown',
    [
      { on: 'Video', at: 0, onlyShows: true },
      { on: 'Pause', at: 100 },
      { on: 'Pause', at: 200 },
    ],
    ['Video', 'Pause', 'Pause'],
  ],
  [
    'it, after a break',
    [HOME, { on: 'Film', at: 200 }, { on: 'Film', at: 600 }, { on: 'Film', at: 700 }],
    ['Home', 'Film', 'Film'],
  ],
])('handles quick taps on %s', (_where, taps, expected) => {
  const pressed: string[] = [];
  for (const { on, at, x = 100, y = 100, onlyShows } of taps) {
    const touch = { currentTarget: on, nativeEvent: { pageX: x, pageY: y, timestamp: start + at } };
    const press = () => {
      pressed.push(on);
      if (onlyShows) forgetLastTap();
    };
    ignoreAccidentalTaps(press)!(touch as object as GestureResponderEvent);
  }
  expect(pressed).toEqual(expected);
});
