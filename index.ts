import { registerRootComponent } from 'expo';
import { showPhoneFrame } from '@/platform/phoneFrame';

// The page around the phone must not start an app of its own, so the app loads only where it runs.
if (!showPhoneFrame()) {
  // eslint-disable-next-line @typescript-eslint/no-require-imports
  const { App } = require('@/app/App') as typeof import('@/app/App');
  registerRootComponent(App);
}
