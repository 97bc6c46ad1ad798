import { expect, test } from 'vitest';
import { getCalendarBadges } from './calendarBadges';

const NOW = '2024-01-10T12:00:00+05:30';
const createShow = (air_date: string) => ({ content_type: 'show', episodes: [{ air_date }] });

test.each([
  ['out today', { release_date: '2024-01-10' }, 'TODAY'],
  ['out tomorrow', { release_date: '2024-01-11' }, 'TOMORROW'],
  ['out yesterday', { release_date: '2024-01-09' }, 'none'],
  ['without a release date', {}, 'none'],
  [
    'with an episode from yesterday and a season that starts tomorrow',
    { ...createShow('2024-01-09'), release_date: '2024-01-11' },
    'NEW EPISODES, TOMORROW',
  ],
])('shows the badges of a title %s: $2', (_case, title, expected) =>
  expect(getCalendarBadges(title, NOW).join(', ') || 'none').toBe(expected),
);
