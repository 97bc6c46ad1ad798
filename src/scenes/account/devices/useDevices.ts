import { useCallback, useState } from 'react';
import { useFocusEffect } from '@react-navigation/native';
import { getStoredUserInfo } from '@/account/currentUser';
import { getAccountHeaders } from '@/account/accountHeaders';
import { authStorage } from '@/api/authStorage';
import { constUrls } from '@/api/constUrls';
import { parseBody, emptyIfNotFound, httpRequest } from '@/api/httpRequest';
import { ssoApi } from '@/api/signOnClient';
import { deviceLoginRecord, type DeviceLogin } from '@/constants/records';
import { listOf, record } from '@/constants/shapes';
import { deviceInfo } from '@/platform/deviceInfo';
import { useAppNavigation } from '@/utils/appNavigation';
import { fallbackTo } from '@/utils/caughtErrors';
import { showSuccessMessage } from '@/utils/flashMessages';
import { withCountryCode } from '../shared/phoneNumbers';
import { AccountError, toAccountError } from '../shared/accountError';
import { useAccountTask } from '../shared/useAccountTask';

/** Also shown if the request for a code fails without a message. */
const NO_NUMBER_MESSAGE = 'Please add contact no to logout.';

const devicesResponse = record({ devices: listOf(deviceLoginRecord) });

async function fetchDevices(): Promise<DeviceLogin[]> {
  const headers = await getAccountHeaders();
  const request = httpRequest.get(constUrls.getDevices, {
    headers: { ...headers, device_id: deviceInfo.uniqueId() },
  });
  const response = await emptyIfNotFound(request);
  return parseBody(devicesResponse, response).devices ?? [];
}

export function useDevices() {
  const navigation = useAppNavigation();
  const { runUnlessBusy } = useAccountTask();
  const [devices, setDevices] = useState<DeviceLogin[]>([]);
  const [isLoading, setIsLoading] = useState(true);
  const [hasFailed, setHasFailed] = useState(false);

  /** Returns a cleanup function. Once it has been called, a late response is ignored. */
  const load = useCallback(() => {
    let isCurrent = true;
    setIsLoading(true);
    void fetchDevices()
      .catch(fallbackTo(undefined))
      .then((newDevices) => {
        if (!isCurrent) return;
        // After a failure, keep the previous list, which is probably still correct.
        if (newDevices) setDevices(newDevices);
        setHasFailed(!newDevices);
        setIsLoading(false);
      });
    return () => {
      isCurrent = false;
    };
  }, []);
  // Reload the list when users return from the code page, where they may have signed out a device.
  useFocusEffect(load);

  /** Sends the user a code and opens the page that asks for it. That page signs out the device. */
  const startSignOut = (device: DeviceLogin) =>
    runUnlessBusy(async () => {
      const { userNumber, userEmail, userName } = getStoredUserInfo();
      if (!userNumber) throw new AccountError(NO_NUMBER_MESSAGE);
      const { data: response, error } = await ssoApi.mobileGenerateOtp({
        otpFor: authStorage.OTP_FOR.LOGIN,
        referrer: authStorage.REFERRER,
        cellNumber: withCountryCode(userNumber),
        email: userEmail,
        fullname: userName,
      });
      if (!response?.data.success)
        throw new AccountError(
          response?.data.message?.text || toAccountError(error).message || NO_NUMBER_MESSAGE,
        );
      navigation.whenVisible(() => {
        showSuccessMessage(`We have sent you a OTP at ${userNumber}`);
        navigation.push('CreateAccount', {
          fullname: userName,
          emailOrPhone: userNumber,
          email: userEmail,
          isMobile: true,
          source: 'Manage Devices',
          isSubscriptionFlow: false,
          registered: false,
          userData: device,
          isManageDevices: true,
        });
      });
    });

  return {
    devices,
    isLoading,
    hasFailed,
    tryAgain: () => void load(),
    startSignOut: (device: DeviceLogin) => void startSignOut(device),
  };
}
