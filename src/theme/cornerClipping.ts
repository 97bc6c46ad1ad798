import { Platform, type TextStyle } from 'react-native';

/** On iPhones, text only gets rounded corners if it's clipped. Browsers don't need that, and clipping is slow there. */
export const cornerClipping: TextStyle = { overflow: Platform.select({ web: 'visible', default: 'hidden' }) };
