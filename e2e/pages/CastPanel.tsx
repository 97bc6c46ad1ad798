import { useState } from 'react';
import { VideoPlayer } from '@/components/player/VideoPlayer';
import { PagesWithArrival } from './parts/PagesWithArrival';

/** A player whose list of receivers is open. No page has a button for it yet. */
function Player() {
  const [isPanelOpen, setPanelOpen] = useState(true);
  return (
    <VideoPlayer
      uri="/media/film/master.m3u8"
      title="Low Tide"
      isFullScreen
      showPopup={isPanelOpen}
      setShowPopup={setPanelOpen}
    />
  );
}

export const App = () => <PagesWithArrival start="MovieDetail" screens={{ MovieDetail: Player }} />;
