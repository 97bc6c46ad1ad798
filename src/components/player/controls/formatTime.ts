const formatTwoDigits = (value: number) => String(Math.floor(value)).padStart(2, '0');

/** Formats a position or duration in seconds: as "01:05:09" in videos of an hour or more, otherwise as "05:09". */
export function formatTime(position: number, duration = position): string {
  const seconds = Math.min(Math.max(position, 0), duration);
  const minutesAndSeconds = [(seconds / 60) % 60, seconds % 60].map(formatTwoDigits);
  return [...(duration >= 3600 ? [formatTwoDigits(seconds / 3600)] : []), ...minutesAndSeconds].join(':');
}
