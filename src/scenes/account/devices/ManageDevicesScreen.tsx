import { StyleSheet, View } from 'react-native';
import { useKXSSO } from '@/account/KXSSOContext';
import { EmptyMessage } from '@/components/page/EmptyMessage';
import { ErrorView } from '@/components/page/error/ErrorView';
import { PageContainer } from '@/components/page/PageContainer';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { LoaderOverlay } from '@/components/ui/loading/LoaderOverlay';
import type { DeviceLogin } from '@/constants/records';
import { deviceInfo } from '@/platform/deviceInfo';
import { color } from '@/theme/colors';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { getFormattedDateToDisplay } from '@/utils/dates';
import { useDevices } from './useDevices';

/** Lists the devices on which the user has signed in, including those that have since been signed out. */
export function ManageDevicesScreen() {
  const { ssoStore } = useKXSSO();
  const { devices, isLoading, hasFailed, tryAgain, startSignOut } = useDevices();
  return (
    <View style={styles.page}>
      <PageContainer title="Manage Devices" textTransform="none" translucent containerStyle={styles.content}>
        {!isLoading &&
          devices.length === 0 &&
          (hasFailed ? (
            <ErrorView errorKey="deviceserror" handleTryAgain={tryAgain} />
          ) : (
            <EmptyMessage text={UI_TEXT.noDataAvailable} />
          ))}
        {!isLoading &&
          devices.map((device, index) => (
            <DeviceRow key={index} device={device} onPressSignOut={() => startSignOut(device)} />
          ))}
      </PageContainer>
      {(isLoading || ssoStore.loading) && <LoaderOverlay paddingTop />}
    </View>
  );
}

type DeviceRowProps = { device: DeviceLogin; onPressSignOut: () => void };

function DeviceRow({ device, onPressSignOut }: DeviceRowProps) {
  const isThisDevice = device.device_unique_id === deviceInfo.uniqueId();
  return (
    <View style={styles.row}>
      <View style={styles.details}>
        <View style={styles.nameLine}>
          <AppText
            text={device.device_name || 'Unknown'}
            fontStyle="medium"
            numberOfLines={1}
            style={[styles.name, styles.deviceName]}
          />
          {isThisDevice && (
            <AppText text="  (This Device)" fontStyle="medium" style={[styles.name, styles.thisDevice]} />
          )}
        </View>
        <AppText
          text={getFormattedDateToDisplay(device.login_time, 'DD MMM YYYY')}
          numberOfLines={1}
          style={styles.date}
        />
      </View>
      {device.is_active && !isThisDevice && (
        <Touchable hitSlop={14} onPress={onPressSignOut}>
          <AppText text={UI_TEXT.logout} fontStyle="semiBold" style={styles.logout} />
        </Touchable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  content: { flexGrow: 1, paddingHorizontal: PAGE_MARGIN },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    height: moderateScale(65),
    borderBottomWidth: 1,
    borderBottomColor: color.line,
  },
  details: { flex: 1, marginRight: moderateScale(12) },
  nameLine: { flexDirection: 'row' },
  /** Shrinks to leave room for "(This Device)". */
  deviceName: { flexShrink: 1 },
  thisDevice: { flexShrink: 0 },
  name: { color: color.white, fontSize: moderateScale(15) },
  date: { marginTop: moderateScale(4), color: color.captionText, fontSize: moderateScale(12) },
  logout: { color: color.accent, fontSize: moderateScale(14) },
});
