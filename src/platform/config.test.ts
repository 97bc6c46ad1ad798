import { expect, test } from 'vitest';
import { address } from './config';

test.each([
  ['/content/', `${window.location.origin}/content/`],
  ['https://api.example/', 'https://api.example/'],
  [undefined, ''],
])('the address %s becomes %s', (setting, expected) => expect(address(setting)).toBe(expected));
