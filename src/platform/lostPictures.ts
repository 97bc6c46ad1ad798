import { onChance } from './askAgain';

const lost = new Map<object, () => void>();

onChance(() => {
  const pictures = [...lost.values()];
  lost.clear();
  pictures.forEach((loadAgain) => loadAgain());
});

/**
 * Loads a picture that could not be had again as soon as there is a chance. Neither browsers nor iPhones do so by
 * themselves.
 */
export const noteLostPicture = (picture: object, loadAgain: () => void): void =>
  void lost.set(picture, loadAgain);
