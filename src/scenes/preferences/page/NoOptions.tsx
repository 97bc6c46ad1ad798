import { EmptyMessage } from '@/components/page/EmptyMessage';
import { TryAgainButton, type TryAgainButtonProps } from '@/components/page/error/TryAgainButton';

/** In place of the options while the server has sent none. */
export const NoOptions = (retry: TryAgainButtonProps) => (
  <EmptyMessage text="Nothing to choose from right now">
    <TryAgainButton {...retry} />
  </EmptyMessage>
);
