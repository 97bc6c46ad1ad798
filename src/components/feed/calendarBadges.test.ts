import { expect, test } from 'vitest';
import { getCalendarBadges } from './calendarBadges';

const NOW = '2024-01-10T12:00:00+05:30';
const createShow = (air_date: string) => ({ content_type: 'show', episodes: [{ air_date }] });

test.each([
  ['shows TODAY on a title that comes out today', { release_date: '2024-01-10' }, 'TODAY'],
  ['shows TOMORROW on a title that comes out tomorrow', { release_date: '2024-01-11' }, 'TOMORROW'],
  ['shows no badge on a title that came out yesterday', { release_date: '2024-01-09' }, 'none'],
  ['shows no badge on a title without a release date', {}, 'none'],
  [
    'shows two badges on a series with a new episode and a season that starts tomorrow',
    { ...createShow('2024-01-09'), release_date: '2024-01-11' },
    'NEW EPISODES, TOMORROW',
  ],
])('%s', (_case, title, expected) =>
  expect(getCalendarBadges(title, NOW).join(', ') || 'none').toBe(expected),
);
