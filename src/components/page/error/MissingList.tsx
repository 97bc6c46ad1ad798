import { EmptyMessage } from '@/components/page/EmptyMessage';
import { ErrorView } from './ErrorView';
import { TryAgainButton, type TryAgainButtonProps } from './TryAgainButton';

type MissingListProps = TryAgainButtonProps & {
  /** The server has answered, but has no entries yet. */
  isEmpty: boolean;
  text?: string;
};

/** Replaces a list that should have entries but has none. */
export const MissingList = ({ isEmpty, text, ...retry }: MissingListProps) =>
  isEmpty ? (
    <EmptyMessage text={text}>
      <TryAgainButton {...retry} />
    </EmptyMessage>
  ) : (
    <ErrorView {...retry} />
  );
