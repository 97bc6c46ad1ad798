import type { SportsRecord } from '@/constants/records';

const capitalizeFirstLetter = (text = ''): string => text.charAt(0).toUpperCase() + text.slice(1);

export const getSportName = ({ format }: SportsRecord): string => capitalizeFirstLetter(format);
