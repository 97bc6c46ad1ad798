import { getFormattedDateToDisplay } from '@/utils/dates';

/** "07 Mar 2024" */
export const formatPlanDate = (date?: string) => getFormattedDateToDisplay(date, 'DD MMM YYYY') ?? '';
