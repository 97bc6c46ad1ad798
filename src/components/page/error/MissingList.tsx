import { EmptyMessage } from '@/components/page/EmptyMessage';
import { ErrorView } from './ErrorView';
import { TryAgainButton, type TryAgainButtonProps } from './TryAgainButton';

type MissingListProps = TryAgainButtonProps & {
  /** The server has answered, and there is nothing yet. */
  isEmpty: boolean;
  text?: string;
};

/** Stands in place of a list that ought to have entries. */
export const MissingList = ({ isEmpty, text, ...retry }: MissingListProps) =>
  isEmpty ? (
    <EmptyMessage text={text}>
      <TryAgainButton {...retry} />
    </EmptyMessage>
  ) : (
    <ErrorView {...retry} />
  );
