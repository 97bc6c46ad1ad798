import { expect, test } from 'vitest';
import { createPlaybackErrorReport } from './playbackErrorReport';

test('keeps the secrets of a protected stream out of error reports', () => {
  const report = createPlaybackErrorReport(
    {
      data: { name: 'Low Tide', release_year: 2024 },
      videoMeta: { token: 'secret', kid: 'key7', strimzoId: 'z1' },
    },
    'Licence https://drm.example/proxy?t=secret refused secret for key7',
  );
  expect(report).toMatchObject({ name: 'Low Tide', release_year: '2024', strimzo_id: 'z1' });
  expect(report.error).toBe('Licence … refused … for …');
});
