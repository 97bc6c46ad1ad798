const formatTwoDigits = (value: number) => String(Math.floor(value)).padStart(2, '0');

/** Returns "01:05:09" for videos of an hour or more, otherwise "59:59". */
export function formatTime(position: number, duration: number): string {
  const seconds = Math.min(Math.max(position, 0), duration);
  const minutesAndSeconds = [(seconds / 60) % 60, seconds % 60].map(formatTwoDigits);
  return [...(duration >= 3600 ? [formatTwoDigits(seconds / 3600)] : []), ...minutesAndSeconds].join(':');
}
