import { moderateScale } from './scale';

export const PAGE_MARGIN = moderateScale(15);
