import { EmptyMessage } from '@/components/page/EmptyMessage';

/** Shown instead of a list when no title matches the filter. */
export const NoMatchingTitles = () => <EmptyMessage text="No results to show for the filters applied" />;
