/** Lets `fetch` and `XMLHttpRequest` fail the way they do without a network, as long as `isOffline` says so. */
export function failRequestsWhile(isOffline: () => boolean): void {
  const realFetch = window.fetch;
  window.fetch = (request, init) =>
    isOffline() ? Promise.reject(new TypeError('Failed to fetch')) : realFetch.call(window, request, init);

  const realSend = XMLHttpRequest.prototype.send;
  XMLHttpRequest.prototype.send = function (body) {
    if (!isOffline()) return realSend.call(this, body);
    setTimeout(() => {
      this.dispatchEvent(new ProgressEvent('error'));
      this.dispatchEvent(new ProgressEvent('loadend'));
    });
  };
}
