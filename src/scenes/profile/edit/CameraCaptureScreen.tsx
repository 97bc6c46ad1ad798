import { useEffect, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import { PageContainer } from '@/components/page/PageContainer';
import { MainButton } from '@/components/ui/button/MainButton';
import { AppText } from '@/components/ui/text/AppText';
import {
  requestCameraPermission,
  requestMicrophonePermission,
  type PermissionResult,
} from '@/platform/permissions';
import { CameraPreview, type CameraPreviewHandle } from '@/platform/photos/CameraPreview';
import { platformName } from '@/platform/platformName';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { useAppNavigation } from '@/utils/appNavigation';
import { SOMETHING_WENT_WRONG, showErrorMessage } from '@/utils/flashMessages';
import { useRunUnlessBusy } from '@/utils/useRunUnlessBusy';

const BUTTON_LABELS = { buttonPositive: 'Ok', buttonNegative: 'Cancel' };

/** Returns the camera permission. On Android, also asks for the microphone, but photos work without it. */
async function requestCapturePermissions(): Promise<PermissionResult> {
  const permission = await requestCameraPermission({
    title: 'Permission to use camera',
    message: 'We need your permission to use your camera',
    ...BUTTON_LABELS,
  });
  if (permission === 'granted' && platformName() === 'android')
    await requestMicrophonePermission({
      title: 'Permission to use audio recording',
      message: 'We need your permission to use your audio',
      ...BUTTON_LABELS,
    });
  return permission;
}

export function CameraCaptureScreen() {
  const navigation = useAppNavigation();
  const [permission, setPermission] = useState<PermissionResult>();
  const camera = useRef<CameraPreviewHandle>(null);
  const runUnlessBusy = useRunUnlessBusy();
  useEffect(() => {
    void requestCapturePermissions().then(setPermission);
  }, []);

  const takePicture = async () => {
    const photoUri = await camera.current?.takePicture();
    navigation.whenVisible(() => {
      if (photoUri) navigation.replace('ChangePhoto', { photoUri });
      else showErrorMessage(SOMETHING_WENT_WRONG);
    });
  };

  return (
    <PageContainer removeScrollView>
      {permission === 'denied' ? (
        <AppText
          text="Strimzo can’t access your camera. You can allow it in your phone’s settings."
          style={[styles.preview, styles.deniedText]}
        />
      ) : (
        permission && <CameraPreview ref={camera} style={styles.preview} />
      )}
      {permission === 'granted' && (
        <MainButton text="SNAP" onPress={() => void runUnlessBusy(takePicture)} style={styles.button} />
      )}
    </PageContainer>
  );
}

const styles = StyleSheet.create({
  preview: { flex: 1 },
  deniedText: {
    padding: moderateScale(40),
    color: color.softText,
    fontSize: moderateScale(15),
    textAlign: 'center',
  },
  button: {
    alignSelf: 'center',
    width: moderateScale(166),
    height: moderateScale(45),
    margin: moderateScale(10),
  },
});
