import { ComingNotice } from '@/components/title/facts/ComingNotice';
import {
  checkCurrentDateAndPostedDate,
  formatDateAndWeeksToGo,
  getFormattedDateToDisplay,
} from '@/utils/dates';

/** When a title comes out that is still to come. */
export function ReleasingOnNotice({ date }: { date?: string }) {
  if (!checkCurrentDateAndPostedDate(date)) return null;
  return (
    <ComingNotice
      text={`Releasing on ${getFormattedDateToDisplay(date, 'DD MMM YYYY')}`}
      wait={formatDateAndWeeksToGo(date)}
    />
  );
}
