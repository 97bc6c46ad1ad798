/** Returns the middle value or, for an even number of values, the higher of the two middle ones. */
export const getMedian = (values) => [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)];
