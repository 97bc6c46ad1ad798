/** For You is due for a refresh after this many minutes. */
export const ValueOfMin = 15;
