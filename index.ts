import { registerRootComponent } from 'expo';
import { showPhoneFrame } from '@/platform/phoneFrame';

/* eslint-disable @typescript-eslint/no-require-imports -- the order counts, and an import has none */

// The page around the phone must not start an app of its own, so the app loads only where it runs.
if (!showPhoneFrame()) {
  const { App } = require('@/app/App') as typeof import('@/app/App');
  registerRootComponent(App);
}
