/** Renders nothing, because phones support `hitSlop`. */
export const renderTouchMargin = () => null;
