import { registerRootComponent } from 'expo';
import { showPhoneFrameIfWide } from '@/platform/phoneFrame';

/* eslint-disable @typescript-eslint/no-require-imports -- imports would load the app before the check below */

// In a wide window, the app runs inside a phone frame, so the page around the frame must not start it.
if (!showPhoneFrameIfWide()) {
  const { App } = require('@/app/App') as typeof import('@/app/App');
  registerRootComponent(App);
}
