import { UpcomingNotice } from '@/components/title/facts/UpcomingNotice';
import type { TitleRecord } from '@/constants/records';
import { formatDateAndWeeksToGo, getFormattedDateToDisplay } from '@/utils/dates';
import { getUpcomingReleaseDate } from '@/utils/title/watchOptions';

export function ReleasingOnNotice({ title }: { title: TitleRecord }) {
  const date = getUpcomingReleaseDate(title);
  if (!date) return null;
  return (
    <UpcomingNotice
      text={`Releasing on ${getFormattedDateToDisplay(date, 'DD MMM YYYY')}`}
      timeLeft={formatDateAndWeeksToGo(date)}
    />
  );
}
