import * as smartlook from '@/platform/measuring/smartlook';
import { getOnboardingData } from '@/store/selectors';
import { getFormattedMovieIDs, getFormattedShowIDs } from '@/store/shared/requestParams';
import { store } from '@/store/store';
import { useAppNavigation } from '@/utils/appNavigation';
import { commaSeparatedValues } from '@/utils/values';
import { TitleRow } from './TitleRow';
import { useForYouTitles } from './useForYouTitles';

type ForYouRowProps = { title?: string; section: string };

/** Six titles that fit everything the person has told about their taste. */
export function ForYouRow({ title = '', section }: ForYouRowProps) {
  const navigation = useAppNavigation();
  const { isShown, titles, isLoading } = useForYouTitles({ section, bodyOf: tasteBody });
  if (!isShown) return null;
  const openForYou = () => {
    smartlook.navigation('HomeScreen', 'exit');
    navigation.navigate('ForYou');
  };
  return <TitleRow {...{ title, section, titles, isLoading }} seeAll onSeeAll={openForYou} />;
}

function tasteBody(is_onboarding: boolean) {
  const preferences = getOnboardingData(store.getState());
  const { likedMoviesOrShows = [], dislikedMoviesOrShows = [] } = preferences.onboardingMovies;
  const ids = (list?: readonly object[]) => commaSeparatedValues(list, '_id');
  return {
    limit: 6,
    movie_liked_ids: getFormattedMovieIDs(likedMoviesOrShows),
    movie_unliked_ids: getFormattedMovieIDs(dislikedMoviesOrShows),
    show_liked_ids: getFormattedShowIDs(likedMoviesOrShows),
    show_unliked_ids: getFormattedShowIDs(dislikedMoviesOrShows),
    providers: ids(preferences.ottProviders.selectedProviders),
    genres: ids(preferences.onboardGenres.selectedGenres),
    casts: ids(preferences.onboardCasts.selectedCasts),
    crews: ids(preferences.onboardCrews.selectedCrews),
    is_onboarding,
    sort: preferences.refine.forYou.sortType,
    isRefine: false,
  };
}
