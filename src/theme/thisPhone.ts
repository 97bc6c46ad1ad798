import { Dimensions, Platform, StatusBar } from 'react-native';
import { platformName } from '@/platform/platformName';
import type { Phone } from './phoneScale';

const { width, height } = Dimensions.get('window');

/** Measured only once, because the app keeps its sizes when the phone rotates. */
export const thisPhone: Phone = {
  width,
  height,
  platform: platformName(),
  isIPadOrTV: Platform.OS === 'ios' && (Platform.isPad || Platform.isTV),
  systemStatusBarHeight: StatusBar.currentHeight ?? 0,
};
