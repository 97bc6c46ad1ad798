import { StyleSheet } from 'react-native';
import { castAdCodes, crewAdCodes } from '@/components/ad/adUnits';
import { PageAdBox } from '@/components/ad/PageAdBox';
import { ArticleStrip } from '@/components/article/ArticleStrip';
import { ErrorBoundary } from '@/components/page/error/ErrorBoundary';
import { ErrorView } from '@/components/page/error/ErrorView';
import { NotFoundView } from '@/components/page/error/NotFoundView';
import { PageContainer } from '@/components/page/PageContainer';
import { LoaderOverlay } from '@/components/ui/loading/LoaderOverlay';
import type { PersonDetailRecord, TitleRecord } from '@/constants/records';
import { SCREENS } from '@/constants/screens';
import { moderateScale } from '@/theme/scale';
import { usePageParams } from '@/utils/appNavigation';
import { getNews } from '@/utils/articles';
import { getTitleId } from '@/utils/title/titleFacts';
import { SimilarTitlesWidget } from '../sections/SimilarTitlesWidget';
import { PersonBioSection } from './PersonBioSection';
import { PersonHeader } from './PersonHeader';
import { getPersonKey, createPersonAnalyticsRecord } from './personPage';
import { PersonPhotosStrip } from './PersonPhotosStrip';
import { usePerson } from './usePerson';

/** The page of an actor or a crew member. */
export function CastDetailScreen() {
  const key = getPersonKey(usePageParams<'CastDetail'>());
  // The key resets the page when it is reused for another person.
  return <PersonPage key={key} personKey={key} />;
}

function PersonPage({ personKey }: { personKey: string }) {
  const { loadState, retryProps } = usePerson(personKey);
  const { item: personFromCard = {} } = usePageParams<'CastDetail'>();
  const person: PersonDetailRecord = loadState.status === 'loaded' ? loadState.person : personFromCard;
  return (
    <PageContainer translucent title={person.content_type}>
      {(loadState.status === 'loading' || (loadState.status === 'loaded' && getTitleId(person))) && (
        <PersonHeader profileData={person} isLoading={loadState.status === 'loading'} />
      )}
      {loadState.status === 'loading' && <LoaderOverlay paddingTop />}
      {loadState.status === 'failed' && <ErrorView {...retryProps} reason={loadState.message} />}
      {loadState.status === 'notFound' && <NotFoundView subject="person’s page" />}
      {loadState.status === 'loaded' && <PersonBody {...loadState} />}
    </PageContainer>
  );
}

type PersonBodyProps = { person: PersonDetailRecord; titles: TitleRecord[]; popularFor: TitleRecord[] };

function PersonBody({ person, titles, popularFor }: PersonBodyProps) {
  const sharedRowProps = { routeName: 'ActorDetail', analyticsData: createPersonAnalyticsRecord(person) };
  const news = person.news?.filter(({ content_type }) => content_type === 'news') ?? [];
  return (
    <>
      {getTitleId(person) && <PersonBioSection aboutPerson={person} />}
      <ErrorBoundary>
        <SimilarTitlesWidget
          {...sharedRowProps}
          data={titles}
          title="Movies & TV Shows"
          pageName={SCREENS.MOVIES_AND_SHOWS}
        />
      </ErrorBoundary>
      <ErrorBoundary>
        <SimilarTitlesWidget
          {...sharedRowProps}
          data={popularFor}
          title="Popular For"
          pageName={SCREENS.POPULAR_FOR}
          containerStyle={styles.secondRow}
        />
      </ErrorBoundary>
      {person.content_type === 'crew' ? (
        <PageAdBox unit={crewAdCodes.mediumRectangle_1} page="crew_detail" />
      ) : (
        <PageAdBox unit={castAdCodes.mediumRectangle_1} page="cast_detail" />
      )}
      <ErrorBoundary>
        <PersonPhotosStrip person={person} />
      </ErrorBoundary>
      {news.length > 0 && (
        <ErrorBoundary>
          <ArticleStrip
            sectionHeading="News"
            newsItems={getNews(news, /* isFlat */ false)}
            pageName={SCREENS.CAST_DETAIL}
            style={styles.news}
          />
        </ErrorBoundary>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  secondRow: { marginTop: moderateScale(10) },
  news: { marginTop: moderateScale(15) },
});
