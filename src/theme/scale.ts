import { createScale } from './phoneScale';
import { thisPhone } from './thisPhone';

export const Scale = createScale(thisPhone);

export const { horizontalScale, verticalScale, moderateScale } = Scale;
