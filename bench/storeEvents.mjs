export const title = 'Store events with 2,000 titles (a frame takes 16 ms)';

export const measure = ({ withPage }) =>
  withPage({ entry: 'e2e/pages/StoreBenchmark.tsx' }, async (page, url) => {
    await page.goto(url);
    // The text stays empty until all events have been measured.
    const times = await page.getByTestId('times').filter({ hasText: 'like' }).textContent();
    return JSON.parse(times)
      .map(([event, time]) => `${event} ${time.toFixed(1)} ms`)
      .join(', ');
  });
