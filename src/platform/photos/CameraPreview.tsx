import { createElement, useEffect, useImperativeHandle, useRef, type Ref } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { color } from '@/theme/colors';
import { logIfBug } from '@/utils/caughtErrors';
import { createHtmlElement } from '../browser/sheet';

export type CameraPreviewHandle = {
  /** Resolves with the URL of the new photo, or null if that fails. */
  takePicture(): Promise<string | null>;
};

export type CameraPreviewProps = { style?: StyleProp<ViewStyle>; ref?: Ref<CameraPreviewHandle> };

/** Request the camera permission first. */
export function CameraPreview({ style, ref }: CameraPreviewProps) {
  const video = useRef<HTMLVideoElement>(null);

  useImperativeHandle(ref, () => ({
    takePicture: async () => {
      const videoElement = video.current;
      if (!videoElement?.videoWidth) return null;
      const canvas = createHtmlElement('canvas', {
        width: videoElement.videoWidth,
        height: videoElement.videoHeight,
      });
      canvas.getContext('2d')?.drawImage(videoElement, 0, 0);
      return canvas.toDataURL('image/jpeg', 0.5);
    },
  }));

  useEffect(() => {
    let isMounted = true;
    const streamPromise = openCamera();
    void streamPromise.then((stream) => {
      if (isMounted && video.current) video.current.srcObject = stream;
    });
    return () => {
      isMounted = false;
      void streamPromise.then((stream) => stream.getTracks().forEach((track) => track.stop()));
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
    return createSampleStream();
  }
}

/** Draws a street at dusk, for computers without a camera. */
function createSampleStream(): MediaStream {
  const canvas = createHtmlElement('canvas', { width: 720, height: 960 });
  const context = canvas.getContext('2d');
  if (context) {
    const sky = context.createLinearGradient(0, 0, 0, 960);
    sky.addColorStop(0, '#2B1259');
    sky.addColorStop(0.7, '#E8745A');
    context.fillStyle = sky;
    context.fillRect(0, 0, 720, 960);
    context.fillStyle = '#FFE3A8';
    // The sun. Any angle above 2π draws a full circle.
    context.arc(360, 560, 90, 0, 7);
    context.fill();
    context.fillStyle = color.background;
    [300, 420, 240, 380, 290, 450].forEach((height, index) =>
      context.fillRect(index * 120, 960 - height, 112, height),
    );
  }
  return canvas.captureStream(1);
}

const styles = StyleSheet.create({ preview: { backgroundColor: color.black, overflow: 'hidden' } });
