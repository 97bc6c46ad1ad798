import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { createReactionHandlers } from '@/account/titles/listReactions';
import { usePageTitles } from '@/account/titles/usePageTitles';
import { RecommendationFeedList } from '@/components/feed/RecommendationFeedList';
import { QuickFilterBar } from '@/components/filter/QuickFilterBar';
import { PageContainer } from '@/components/page/PageContainer';
import { HEADER_HEIGHT } from '@/components/page/header/ScreenHeader';
import { PersonCard } from '@/components/person/PersonCard';
import type { PersonEntry } from '@/components/person/openPersonPage';
import type { PageParams } from '@/constants/pageParams';
import type { TitleRecord } from '@/constants/records';
import { SCREENS } from '@/constants/screens';
import { contextStore } from '@/context-store/contextStore';
import { useContextStore } from '@/context-store/StoreProvider';
import type { RootState } from '@/store/rootReducers';
import { moderateScale } from '@/theme/scale';
import { usePageParams } from '@/utils/appNavigation';
import { GridPage } from './GridPage';
import { PosterGridPage } from './PosterGridPage';
import { getListDefinition, getStoredTitles } from './listDefinitions';
import { SimilarTitleGridCard } from './SimilarTitleGridCard';
import { reportSimilarTitlesView } from './similarTitlesScreenEvents';
import { fetchSimilarTitles } from './similarTitlesRequest';
import { useGridList } from './useGridList';

type ListProps = PageParams['SimilarMovies'] & { pageName: string; heading: string };

const reactions = createReactionHandlers('similar');

/** The full version of a list that another page only shows in part, such as similar titles or a person's titles. */
export function SimilarTitlesScreen() {
  const params = usePageParams<'SimilarMovies'>();
  const { pageName = '', contentType, strimzo_id, section, pageTitle } = params;
  useEffect(() => reportSimilarTitlesView(pageName, contentType), [pageName, contentType]);

  const heading = pageName === SCREENS.HOME ? pageTitle : getListDefinition(pageName).heading;
  return (
    <ListContent
      // If the page is already open with another list, the new key resets it.
      key={[pageName, strimzo_id, section].join('/')}
      {...params}
      pageName={pageName}
      heading={heading ?? pageName}
    />
  );
}

function ListContent(list: ListProps) {
  if (list.pageName === SCREENS.CAST_AND_CREWS) return <People {...list} />;
  if (list.pageName === SCREENS.MOVIES_AND_SHOWS) return <PersonTitles {...list} />;
  return getListDefinition(list.pageName).selectTitles ? (
    <StoredTitles {...list} />
  ) : (
    <FetchedTitles {...list} />
  );
}

function FetchedTitles({ strimzo_id, contentType, ...list }: ListProps) {
  const { entries, ...grid } = useGridList({
    fetchEntries: async () => {
      // Without an ID, use the title whose menu last opened this page.
      const titleId = strimzo_id || contextStore.getState().similarTitleData.strimzoId;
      return titleId ? fetchSimilarTitles(titleId, contentType) : { entries: [] };
    },
    // The request takes no limit, and returns the whole list.
    limit: 0,
  });
  return <TitleGridPage {...list} {...grid} entries={entries} />;
}

const StoredTitles = (list: ListProps) => (
  <TitleGridPage {...list} status="loaded" entries={useStoredTitles(list)} />
);

type TitleGridPageProps = Pick<ListProps, 'pageName' | 'heading'> &
  Pick<Parameters<typeof PosterGridPage>[0], 'status' | 'entries' | 'tryAgain'>;

const TitleGridPage = ({ pageName, heading, status, entries, tryAgain }: TitleGridPageProps) => (
  <PosterGridPage
    title={heading}
    status={status}
    entries={entries}
    tryAgain={tryAgain}
    renderTitle={(title, style) => (
      <SimilarTitleGridCard title={title} section={heading} pageName={pageName} style={style} />
    )}
  >
    <QuickFilterBar pageName={pageName} />
  </PosterGridPage>
);

function PersonTitles(list: ListProps) {
  const titles = usePageTitles(useStoredTitles(list));
  return (
    <PageContainer title={list.heading} translucent textTransform="none" removeScrollView>
      <View style={styles.feed}>
        <QuickFilterBar pageName={list.pageName} />
        <RecommendationFeedList data={titles} hideBottomTab {...reactions} />
      </View>
    </PageContainer>
  );
}

function People({ heading }: ListProps) {
  const people = useContextStore((state) => state.home.castAndCrew.data) as (PersonEntry & {
    order?: number;
  })[];
  return (
    <GridPage
      title={heading}
      status="loaded"
      entries={[...people].sort((a, b) => (a.order ?? 0) - (b.order ?? 0))}
      columns={3}
      inset={moderateScale(15)}
      renderEntry={(person) => <PersonCard item={person} cardContainer={styles.person} />}
    />
  );
}

const NO_TITLES: TitleRecord[] = [];

/** Keeps the titles that it first finds in the store, because a page on top of this one may replace them there. */
function useStoredTitles({ pageName, section = '', contentType }: ListProps): TitleRecord[] {
  const openedTitle = useSelector((state: RootState) => state.movieOrShowReducer.movieOrShowData);
  const isMovie = contentType?.toLowerCase() === 'movie';
  const storedTitles = useContextStore((contextState) =>
    getStoredTitles(pageName, { contextState, openedTitle, section, isMovie }),
  );
  const [titles, setTitles] = useState(storedTitles ?? NO_TITLES);
  if (titles.length === 0 && storedTitles?.length) setTitles(storedTitles);
  return titles;
}

const styles = StyleSheet.create({
  feed: { flex: 1, marginTop: HEADER_HEIGHT + moderateScale(10) },
  person: { alignSelf: 'center', marginTop: moderateScale(15) },
});
