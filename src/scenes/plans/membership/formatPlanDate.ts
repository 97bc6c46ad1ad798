import { getFormattedDateToDisplay } from '@/utils/dates';

export const formatPlanDate = (date?: string) => getFormattedDateToDisplay(date, 'DD MMM YYYY') ?? '';
