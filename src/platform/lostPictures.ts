import { onAppStateChange } from './appState';
import { onConnectionChange } from './network';

const lost = new Map<object, () => void>();

function loadAll(): void {
  const pictures = [...lost.values()];
  lost.clear();
  pictures.forEach((loadAgain) => loadAgain());
}
onConnectionChange(({ type }) => type !== 'none' && loadAll());
onAppStateChange((state) => state === 'active' && loadAll());

/**
 * Loads a picture that could not be had again when the connection or the person comes back. Neither browsers nor iPhones
 * do so by themselves.
 */
export const noteLostPicture = (picture: object, loadAgain: () => void): void =>
  void lost.set(picture, loadAgain);
