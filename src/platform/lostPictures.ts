import { onChance } from './askAgain';

const lost = new Map<object, () => void>();

onChance(() => {
  const pictures = [...lost.values()];
  lost.clear();
  pictures.forEach((loadAgain) => loadAgain());
});

/**
 * Retries a failed picture at the next opportunity, such as a new connection. Neither browsers nor iPhones do so by
 * themselves.
 */
export const noteLostPicture = (picture: object, loadAgain: () => void): void =>
  void lost.set(picture, loadAgain);
