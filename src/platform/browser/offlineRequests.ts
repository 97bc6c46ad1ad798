/** Makes `fetch` and `XMLHttpRequest` fail as they do without a network, while `isOffline` returns true. */
export function failRequestsWhile(isOffline: () => boolean): void {
  const realFetch = window.fetch;
  window.fetch = ((...args: Parameters<typeof realFetch>) =>
    isOffline()
      ? Promise.reject(new TypeError('Failed to fetch'))
      : realFetch.apply(window, args)) as typeof realFetch;

  const realSend = XMLHttpRequest.prototype.send;
  XMLHttpRequest.prototype.send = function (body) {
    if (!isOffline()) return realSend.call(this, body);
    setTimeout(() => {
      this.dispatchEvent(new ProgressEvent('error'));
      this.dispatchEvent(new ProgressEvent('loadend'));
    });
  };
}
