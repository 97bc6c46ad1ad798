import { ComingNotice } from '@/components/title/facts/ComingNotice';
import type { TitleRecord } from '@/constants/records';
import { formatDateAndWeeksToGo, getFormattedDateToDisplay } from '@/utils/dates';
import { comesOutOn } from '@/utils/title/showings';

/** Says when users can watch an upcoming title. */
export function ReleasingOnNotice({ title }: { title: TitleRecord }) {
  const date = comesOutOn(title);
  if (!date) return null;
  return (
    <ComingNotice
      text={`Releasing on ${getFormattedDateToDisplay(date, 'DD MMM YYYY')}`}
      wait={formatDateAndWeeksToGo(date)}
    />
  );
}
