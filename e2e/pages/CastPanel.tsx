import { useState } from 'react';
import { VideoPlayer } from '@/components/player/VideoPlayer';
import { PagesWithArrival } from './parts/PagesWithArrival';

/** A film in full screen. */
function Player() {
  const [isPanelOpen, setPanelOpen] = useState(false);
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
