/**
 * In browsers, `window.device` simulates the phone. Its controls simulate user actions, such as pressing the back key,
 * and show what the app has passed to the phone, such as email links. Modules in src/platform declare their controls
 * here, and add them when they load.
 *
 * The initial state is set in the URL: `?platform=ios`, `?link=strimzo://...`, `?push=strimzo://...`, `?network=none`,
 * `?permissions=ask`.
 */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type -- each module extends it
export interface DeviceControls {}

declare global {
  interface Window {
    device: DeviceControls;
  }
}

window.device ??= {} as DeviceControls;

export const deviceControls = {
  add<Name extends keyof DeviceControls>(name: Name, controls: DeviceControls[Name]): void {
    window.device[name] = controls;
  },
};

/** Returns a parameter of the page's URL that sets the phone's initial state, such as `?network=none`. */
export const getLaunchParam = (name: string): string | null =>
  new URLSearchParams(window.location.search).get(name);

/** Tells the frame around the phone that the orientation, status bar or connection has changed. */
export const notifyPhoneFrame = (): void => void window.dispatchEvent(new Event('phonechange'));
