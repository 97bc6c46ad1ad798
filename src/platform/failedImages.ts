import { onRetryOpportunity } from './retry';

const reloadsByImage = new Map<object, () => void>();

onRetryOpportunity(() => {
  const reloads = [...reloadsByImage.values()];
  reloadsByImage.clear();
  reloads.forEach((reload) => reload());
});

/** Calls `reload` when a retry may succeed. Neither browsers nor iPhones reload failed images automatically. */
export const retryImageLater = (imageKey: object, reload: () => void): void =>
  void reloadsByImage.set(imageKey, reload);
