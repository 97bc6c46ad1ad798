/** Phones support `hitSlop`. */
export const renderTouchMargin = () => null;
