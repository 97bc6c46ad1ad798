import { afterEach, expect, test, vi } from 'vitest';
import { noteCaught, noteOutside, otherwise } from './caught';

afterEach(() => vi.restoreAllMocks());

test('developers hear once of a mistake, wherever it is caught, and of nothing that was expected', async () => {
  const tell = vi.spyOn(console, 'error').mockImplementation(() => {});
  const fail = async (): Promise<string> => (undefined as unknown as { name: string }).name;
  const answer = fail();
  expect(await answer.catch(otherwise('none'))).toBe('none');
  await answer.catch(noteCaught);
  expect(tell.mock.calls).toEqual([[expect.any(TypeError)]]);
  for (const expected of [new Error('The server is down'), new SyntaxError('No JSON'), undefined, 'closed'])
    noteCaught(expected);
  expect(tell).toHaveBeenCalledOnce();
});

test('an outside SDK that fails is named in development, as a warning', () => {
  const [tell, warn] = [vi.spyOn(console, 'error'), vi.spyOn(console, 'warn').mockImplementation(() => {})];
  const error = new Error('DEVELOPER_ERROR');
  noteOutside(error);
  expect([tell.mock.calls, warn.mock.calls]).toEqual([[], [[error]]]);
});
