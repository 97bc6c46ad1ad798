import { EmptyMessage } from '@/components/page/EmptyMessage';
import { ErrorView } from './ErrorView';
import { TryAgainButton, type TryAgainButtonProps } from './TryAgainButton';

type EmptyOrErrorViewProps = TryAgainButtonProps & {
  /** Whether the server has responded with an empty list. If not, the list failed to load. */
  isEmpty: boolean;
  text?: string;
};

/** Replaces a list that should have entries but has none. */
export const EmptyOrErrorView = ({ isEmpty, text, ...buttonProps }: EmptyOrErrorViewProps) =>
  isEmpty ? (
    <EmptyMessage text={text}>
      <TryAgainButton {...buttonProps} />
    </EmptyMessage>
  ) : (
    <ErrorView {...buttonProps} />
  );
