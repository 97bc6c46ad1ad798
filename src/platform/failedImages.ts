import { onRetryOpportunity } from './retry';

const reloadsByImage = new Map<object, () => void>();

onRetryOpportunity(() => {
  const reloads = [...reloadsByImage.values()];
  reloadsByImage.clear();
  reloads.forEach((reload) => reload());
});

/** Neither browsers nor iPhones reload failed images automatically. `image` is any object that identifies the image. */
export const retryImageLater = (image: object, reload: () => void): void =>
  void reloadsByImage.set(image, reload);
