import { EmptyMessage } from '@/components/page/EmptyMessage';

/** Stands in place of a list whose filter lets no title through. */
export const NoResults = () => <EmptyMessage text="No results to show for the filters applied" />;
