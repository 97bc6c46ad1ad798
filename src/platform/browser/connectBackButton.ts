/** Makes the browser's back button act as the phone's back key. On the home screen, it leaves the web page. */
export function connectBackButton(getPhoneWindow: () => Window): void {
  if (!history.state) history.pushState('in the app', '');
  window.addEventListener('popstate', () => {
    // `history.forward` also triggers this event.
    if (history.state) return;
    if (getPhoneWindow().document.querySelector('.phone-home')) return history.back();
    getPhoneWindow().device.backKey.press();
    history.forward();
  });
}
