import { useEffect, useState } from 'react';
import { corvidApi } from '@/api/corvidApi';
import { CriticsReviewsSection } from '@/components/review/CriticsReviewsSection';
import { PageContainer } from '@/components/page/PageContainer';
import { AppText } from '@/components/ui/text/AppText';
import type { EpisodeRecord, TitleRecord } from '@/constants/records';
import { CastDetailScreen } from '@/scenes/detail/people/CastDetailScreen';
import { PhotosScreen } from '@/scenes/detail/photos/PhotosScreen';
import { groupEpisodesBySeason } from '@/scenes/detail/play/episodes';
import { CastCrewSection } from '@/scenes/detail/sections/CastCrewSection';
import { EpisodesSection } from '@/scenes/detail/sections/EpisodesSection';
import { PhotosStrip } from '@/scenes/detail/sections/PhotosStrip';
import { SimilarTitlesWidget } from '@/scenes/detail/sections/SimilarTitlesWidget';
import { movieDataSuccess } from '@/store/actions/titles';
import { store } from '@/store/store';
import { usePageParams } from '@/utils/appNavigation';
import { RoutesWithStubs } from './parts/RoutesWithStubs';
import './parts/signInFromUrl';

const query = new URLSearchParams(window.location.search);
type TitleWithSimilar = { title: TitleRecord; similar: TitleRecord[] };

async function fetchTitleWithSimilar(seoKey: string): Promise<TitleWithSimilar> {
  const { data: titleResponse } = await corvidApi.getMovieDetailsBySeoURL(seoKey);
  const { movies = [], shows = [] } = titleResponse!.data as {
    movies?: TitleRecord[];
    shows?: TitleRecord[];
  };
  const title = [...movies, ...shows][0];
  const { data: similarResponse } = await corvidApi.getSimilarMoviesOrShows({
    seokey: title.seo_url,
    type: 'movie',
    responseType: 'full',
  });
  return { title, similar: similarResponse!.data.result ?? [] };
}

/** The sections of a title's page, without the page itself. "/?title=cloud-kitchen&users" shows users' reviews. */
function Sections() {
  const seoKey = usePageParams<'MovieDetail'>().seoKey || query.get('title') || '';
  const [{ title, similar }, setLoaded] = useState<TitleWithSimilar>({ title: {}, similar: [] });
  const [message, setMessage] = useState('');
  const showPlayMessage = (episode: EpisodeRecord) => setMessage(`Plays ${episode.name}`);
  useEffect(() => {
    void fetchTitleWithSimilar(seoKey).then((loaded) => {
      setLoaded(loaded);
      store.dispatch(movieDataSuccess({ data: loaded.title }));
    });
  }, [seoKey]);
  if (!title.name) return <PageContainer hideHeader />;
  // Reverse the episodes to test that the app sorts them, because servers return them in any order.
  const episodes = groupEpisodesBySeason(title.episodes?.toReversed());
  return (
    <PageContainer hideHeader>
      <AppText text={title.name} fontStyle="bold" textProps={{ role: 'heading' }} />
      <AppText text={message} />
      <EpisodesSection title={title} episodes={episodes} onSelect={showPlayMessage} />
      <CriticsReviewsSection
        criticsData={title.reviews ?? []}
        selectedItem={title}
        pageName="MovieDetail"
        tab={query.has('users') ? 'users' : 'critics'}
        toggleDisplayModal={() => setMessage('Please sign in')}
      />
      <CastCrewSection data={title.casts} title="Cast" />
      <CastCrewSection data={title.crews} title="Crew" />
      <PhotosStrip title={title} />
      <SimilarTitlesWidget
        data={similar}
        movieOrShowData={title}
        title="Similar Shows"
        pageName="SimilarShows"
        routeName="MovieDetail"
      />
    </PageContainer>
  );
}

export const App = () => (
  <RoutesWithStubs
    start="MovieDetail"
    screens={{
      MovieDetail: Sections,
      CastDetail: CastDetailScreen,
      Photos: PhotosScreen,
    }}
  />
);
