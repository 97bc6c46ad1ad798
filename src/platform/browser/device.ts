/**
 * `window.device` is the phone around the app while it runs in a browser: what a person does to the
 * phone (back key, links, background) and what the phone was asked to do (mails, shares, events).
 * Each module of src/platform declares its own part here and adds it when it loads.
 *
 * What must be so from the start stands in the address: `?platform=ios`, `?link=strimzo://...`,
 * `?push=strimzo://...`, `?network=none`, `?permissions=ask`.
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

/** What the address says about the phone at launch, such as `?link=` or `?network=none`. */
export const atLaunch = (name: string): string | null =>
  new URLSearchParams(window.location.search).get(name);

/** Lets the frame around the phone follow: it turns the phone and draws the status bar. */
export const tellFrame = (): void => void window.dispatchEvent(new Event('phonechange'));
