import { EmptyMessage } from '@/components/page/EmptyMessage';

export const NoMatchingTitles = () => <EmptyMessage text="No results to show for the filters applied" />;
