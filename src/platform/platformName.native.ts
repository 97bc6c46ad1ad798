import { Platform } from 'react-native';
import type { PlatformName } from './platformName';

export const platformName = (): PlatformName => (Platform.OS === 'ios' ? 'ios' : 'android');
