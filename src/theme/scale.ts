import { scaleFor } from './phoneScale';
import { thisPhone } from './thisPhone';

export const Scale = scaleFor(thisPhone);

export const { horizontalScale, verticalScale, moderateScale } = Scale;
