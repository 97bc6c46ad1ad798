/** Runs a call to an outside SDK whose failure, at once or later, is nothing to the app. */
export function quietly(call: () => unknown): void {
  Promise.resolve()
    .then(call)
    .catch(() => undefined);
}
