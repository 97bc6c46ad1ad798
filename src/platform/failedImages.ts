import { onRetryOpportunity } from './retry';

const failedImages = new Map<object, () => void>();

onRetryOpportunity(() => {
  const pictures = [...failedImages.values()];
  failedImages.clear();
  pictures.forEach((loadAgain) => loadAgain());
});

/**
 * Retries a failed picture at the next opportunity, such as a new connection. Neither browsers nor iPhones do so by
 * themselves.
 */
export const retryImageLater = (picture: object, loadAgain: () => void): void =>
  void failedImages.set(picture, loadAgain);
