import { VideoPlayer } from '@/components/player/VideoPlayer';
import { RoutesWithStubs } from './parts/RoutesWithStubs';

const Player = () => <VideoPlayer uri="/media/film/master.m3u8" title="Low Tide" isFullScreen />;

export const App = () => <RoutesWithStubs start="MovieDetail" screens={{ MovieDetail: Player }} />;
