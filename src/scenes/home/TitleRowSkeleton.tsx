import { SkeletonPosterRow } from '@/components/SkeletonPosterRow';

export const TitleRowSkeleton = (_props: { section: string }) => <SkeletonPosterRow />;
