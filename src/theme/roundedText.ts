import { Platform, type TextStyle } from 'react-native';

/** iPhones round the corners of a text only where it cuts off. To browsers that is dear, and they need none of it. */
export const roundedText: TextStyle = { overflow: Platform.select({ web: 'visible', default: 'hidden' }) };
