import { PlaybackLoaderOverlay } from './play/PlaybackLoaderOverlay';
import { TitleDetailBody } from './TitleDetailBody';
import { TitlePageContext } from './TitlePageContext';
import { useTitlePageSetup } from './useTitlePageSetup';

/** The page of a film, series, short film or documentary. */
export function TitleDetailScreen() {
  const page = useTitlePageSetup();
  return (
    <TitlePageContext value={page}>
      <TitleDetailBody />
      <PlaybackLoaderOverlay />
    </TitlePageContext>
  );
}
