/** Phones support `hitSlop` themselves. */
export const touchMargin = () => null;
