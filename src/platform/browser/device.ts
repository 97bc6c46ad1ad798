/**
 * `window.device` simulates the phone around the app in a browser: what the user does with the phone (back key, links,
 * background), and what the app asks of it (mails, shares, events). Modules in src/platform declare their part here and
 * add it when they load.
 *
 * The initial state is set in the URL: `?platform=ios`, `?link=strimzo://...`, `?push=strimzo://...`, `?network=none`,
 * `?permissions=ask`.
 */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type -- filled by the modules
export interface DeviceControls {}

declare global {
  interface Window {
    device: DeviceControls;
  }
}

window.device ??= {} as DeviceControls;

export const device = {
  add<Name extends keyof DeviceControls>(name: Name, controls: DeviceControls[Name]): void {
    window.device[name] = controls;
  },
};

/** Returns a setting of the phone's initial state from the URL, such as `?link=` or `?network=none`. */
export const getLaunchParam = (name: string): string | null =>
  new URLSearchParams(window.location.search).get(name);

/** Tells the frame around the phone to update its orientation and status bar. */
export const notifyPhoneFrame = (): void => void window.dispatchEvent(new Event('phonechange'));
