import { useImperativeHandle, useRef } from 'react';
import { CameraView } from 'expo-camera';
import { logSdkError } from '@/utils/caughtErrors';
import type { CameraPreviewProps } from './CameraPreview';

export function CameraPreview({ style, ref }: CameraPreviewProps) {
  const camera = useRef<CameraView>(null);
  useImperativeHandle(ref, () => ({
    takePicture: async () => {
      try {
        return (await camera.current?.takePictureAsync({ quality: 0.5 }))?.uri ?? null;
      } catch (error) {
        logSdkError(error);
        return null;
      }
    },
  }));
  return <CameraView ref={camera} style={style} facing="back" flash="on" />;
}
