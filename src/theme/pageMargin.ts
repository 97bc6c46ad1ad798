import { moderateScale } from './scale';

/** The space between a page's content and the left and right edges of the screen. */
export const PAGE_MARGIN = moderateScale(15);
