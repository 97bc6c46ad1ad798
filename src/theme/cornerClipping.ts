import { Platform, type TextStyle } from 'react-native';

/**
 * iPhones only round the corners of text that is clipped. Browsers don't need that, and clipping is expensive there.
 */
export const cornerClipping: TextStyle = { overflow: Platform.select({ web: 'visible', default: 'hidden' }) };
