import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createImpressionReporter } from './impressionReporter';

let reported: string[];
let updateHeadingsInView: ReturnType<typeof createImpressionReporter>;

beforeEach(() => {
  vi.useFakeTimers();
  reported = [];
  updateHeadingsInView = createImpressionReporter((heading) => reported.push(heading));
});
afterEach(() => void vi.useRealTimers());

test('reports the first widget after two seconds in view, and ignores unknown headings', () => {
  updateHeadingsInView(['Trailers', 'trailers', undefined, 'Trending Today']);
  vi.advanceTimersByTime(1999);
  expect(reported).toEqual([]);
  vi.advanceTimersByTime(1);
  expect(reported).toEqual(['Trailers']);
});

test('reports a widget again if it stays in view when others appear', () => {
  updateHeadingsInView(['Trailers']);
  vi.advanceTimersByTime(2000);
  updateHeadingsInView(['Short Films', 'New Releases', 'Trailers']);
  vi.advanceTimersByTime(10_000);
  expect(reported).toEqual(['Trailers', 'New Releases', 'Short Films', 'Trailers']);
});

test('reports a widget only once if others appear before it is reported', () => {
  updateHeadingsInView(['New Releases']);
  vi.advanceTimersByTime(100);
  updateHeadingsInView(['New Releases', 'Trailers']);
  vi.advanceTimersByTime(10_000);
  expect(reported.sort()).toEqual(['New Releases', 'Trailers']);
});
