import { reply } from '../http/router.mjs';

const toDeviceRecord = ({ device_id, device_name, login_at, token, is_active = true }, user_id) => ({
  device_name,
  device_unique_id: device_id,
  login_time: login_at,
  is_active,
  token,
  user_id,
});

const signOutDevice = ({ body, headers, state }) => {
  const user = state.getUser(headers);
  user.devices = user.devices.map((device) =>
    device.device_id === body?.device_id ? { ...device, is_active: false } : device,
  );
  return { message: 'The device has been signed out.' };
};

/** Makes the handler refuse requests from devices that were signed out remotely. */
export const refuseIfSignedOut = (handler) => (request) => {
  const { headers, state } = request;
  const isSignedOut = state
    .getUser(headers)
    .devices.some(({ token, is_active }) => is_active === false && token === headers.auth);
  return isSignedOut ? reply(500, { message: 'Your session has expired.' }) : handler(request);
};

const UNKNOWN_TV_CODE = '0000';

const activateTv = ({ body }) =>
  /^\w{4}$/.test(body?.verification_code ?? '') && body.verification_code !== UNKNOWN_TV_CODE
    ? { message: 'The TV is signed in.' }
    : reply(404, { message: 'This code doesn’t match any TV.' });

export const deviceRoutes = {
  'GET content/v2.1/web/devices/get': ({ headers, state }) => {
    const { id, devices } = state.getUser(headers);
    return { devices: devices.map((device) => toDeviceRecord(device, id)) };
  },
  'POST content/v3/mobile/user/auth/logout': signOutDevice,
  'POST content/v3.1/mobile/device-token/verify': activateTv,
};
