/** The phone itself heeds `hitSlop`. */
export const TouchMargin = () => null;
