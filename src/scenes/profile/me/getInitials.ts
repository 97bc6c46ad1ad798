/** Returns the first letters of the first and the last name: "AR" for "asha devi rao". */
export function getInitials(name: string): string {
  const words = name.split(' ').filter(Boolean);
  return [words[0], ...words.slice(1).slice(-1)]
    .map((word = '') => [...word][0] ?? '')
    .join('')
    .toUpperCase();
}
