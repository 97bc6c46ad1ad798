import { VideoPlayer } from '@/components/player/VideoPlayer';
import { PagesWithArrival } from './parts/PagesWithArrival';

const Player = () => <VideoPlayer uri="/media/film/master.m3u8" title="Low Tide" isFullScreen />;

export const App = () => <PagesWithArrival start="MovieDetail" screens={{ MovieDetail: Player }} />;
