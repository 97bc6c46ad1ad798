import { getFormattedDateToDisplay } from '@/utils/dates';

/** Formats a date like "07 Mar 2024". */
export const formatPlanDate = (date?: string) => getFormattedDateToDisplay(date, 'DD MMM YYYY') ?? '';
