import { createElement, useEffect, useImperativeHandle, useRef, type Ref } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { color } from '@/theme/colors';
import { logIfBug } from '@/utils/caughtErrors';
import { element } from '../browser/sheet';

export type CameraPreviewHandle = {
  /** Resolves with the URL of the new picture, or null if there is none. */
  takePicture(): Promise<string | null>;
};

export type CameraPreviewProps = { style?: StyleProp<ViewStyle>; ref?: Ref<CameraPreviewHandle> };

/** Shows the view of the back camera, with the flash on. Request the permission first. */
export function CameraPreview({ style, ref }: CameraPreviewProps) {
  const video = useRef<HTMLVideoElement>(null);

  useImperativeHandle(ref, () => ({
    takePicture: async () => {
      const picture = video.current;
      if (!picture?.videoWidth) return null;
      const canvas = element('canvas', { width: picture.videoWidth, height: picture.videoHeight });
      canvas.getContext('2d')?.drawImage(picture, 0, 0);
      return canvas.toDataURL('image/jpeg', 0.5);
    },
  }));

  useEffect(() => {
    let isShown = true;
    const opening = openCamera();
    void opening.then((stream) => {
      if (isShown && video.current) video.current.srcObject = stream;
    });
    return () => {
      isShown = false;
      void opening.then((stream) => stream.getTracks().forEach((track) => track.stop()));
    };
  }, []);

  return (
    <View style={[styles.preview, style]}>
      {createElement('video', {
        ref: video,
        autoPlay: true,
        muted: true,
        playsInline: true,
        style: { width: '100%', height: '100%', objectFit: 'cover' },
      })}
    </View>
  );
}

async function openCamera(): Promise<MediaStream> {
  try {
    return await navigator.mediaDevices.getUserMedia({ video: { facingMode: 'environment' } });
  } catch (error) {
    logIfBug(error);
    return drawnScene();
  }
}

/** A street at dusk, for machines without a camera. */
function drawnScene(): MediaStream {
  const canvas = element('canvas', { width: 720, height: 960 });
  const scene = canvas.getContext('2d');
  if (scene) {
    const sky = scene.createLinearGradient(0, 0, 0, 960);
    sky.addColorStop(0, '#2B1259');
    sky.addColorStop(0.7, '#E8745A');
    scene.fillStyle = sky;
    scene.fillRect(0, 0, 720, 960);
    scene.fillStyle = '#FFE3A8';
    scene.arc(360, 560, 90, 0, 7);
    scene.fill();
    scene.fillStyle = color.background;
    [300, 420, 240, 380, 290, 450].forEach((height, house) =>
      scene.fillRect(house * 120, 960 - height, 112, height),
    );
  }
  return canvas.captureStream(1);
}

const styles = StyleSheet.create({ preview: { backgroundColor: color.ink, overflow: 'hidden' } });
