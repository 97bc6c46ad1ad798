import type { GestureResponderEvent } from 'react-native';
import { beforeEach, expect, test } from 'vitest';
import { forgetLastTap, ignoreAccidentalTaps } from './lastPress';

type Tap = { on: string; at: number; x?: number; y?: number; onlyShows?: true };

let start = 0;
beforeEach(() => void (start += 10_000));

const HOME = { on: 'Home', at: 0 };

test.each<[string, Tap[], pressed: string[]]>([
  ['ignores a quick tap on a new page', [HOME, { on: 'Film', at: 200 }], ['Home']],
  ['accepts a later tap on a new page', [HOME, { on: 'Film', at: 300 }], ['Home', 'Film']],
  ['ignores a quick tap close by', [HOME, { on: 'Film', at: 200, x: 115, y: 120 }], ['Home']],
  ['accepts a quick tap on a neighbouring button', [HOME, { on: 'Like', at: 200, x: 138 }], ['Home', 'Like']],
  ['accepts a quick tap far away', [HOME, { on: 'Film', at: 200, x: 300 }], ['Home', 'Film']],
  ['accepts a key press', [HOME, { on: 'Film', at: 200, x: 0 }], ['Home', 'Film']],
  [
    'accepts quick taps on the same button',
    [HOME, { on: 'Home', at: 100 }, { on: 'Home', at: 200 }],
    ['Home', 'Home', 'Home'],
  ],
  ['ignores a third quick tap', [HOME, { on: 'Film', at: 200 }, { on: 'Film', at: 400 }], ['Home']],
  [
    'accepts a quick tap on controls that the first tap revealed',
    [
      { on: 'Video', at: 0, onlyShows: true },
      { on: 'Pause', at: 100 },
      { on: 'Pause', at: 200 },
    ],
    ['Video', 'Pause', 'Pause'],
  ],
  [
    'accepts taps again after a pause',
    [HOME, { on: 'Film', at: 200 }, { on: 'Film', at: 600 }, { on: 'Film', at: 700 }],
    ['Home', 'Film', 'Film'],
  ],
])('%s', (_title, taps, expected) => {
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
