import { moderateScale } from './scale';

/** How far from the sides of the screen a page's content stands. */
export const PAGE_EDGE = moderateScale(15);
