import { StreamLoader } from './play/StreamLoader';
import { TitleDetailBody } from './TitleDetailBody';
import { TitlePageContext } from './TitlePageContext';
import { useOpenTitle } from './useOpenTitle';

/** The page of a film, series, short film or documentary. */
export function TitleDetailScreen() {
  const page = useOpenTitle();
  return (
    <TitlePageContext value={page}>
      <TitleDetailBody />
      <StreamLoader />
    </TitlePageContext>
  );
}
