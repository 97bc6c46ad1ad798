/** The phone itself heeds `hitSlop`. */
export const touchMargin = () => null;
