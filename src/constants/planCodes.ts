/** The plan that costs nothing. */
export const FREE_PACK = 'strimzo_one';
