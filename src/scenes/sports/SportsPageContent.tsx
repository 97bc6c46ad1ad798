import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { toggleDislike, toggleLike } from '@/account/titles/userListChanges';
import { ErrorBoundary } from '@/components/page/error/ErrorBoundary';
import { ErrorView } from '@/components/page/error/ErrorView';
import { NotFoundView } from '@/components/page/error/NotFoundView';
import { PageContainer } from '@/components/page/PageContainer';
import { UpcomingNotice } from '@/components/title/facts/UpcomingNotice';
import { ExpandableSynopsis } from '@/components/title/facts/ExpandableSynopsis';
import { FactBoxes } from '@/components/title/facts/FactBoxes';
import { PosterImage } from '@/components/ui/image/PosterImage';
import { shareCatalogDetail } from '@/components/title/options/sharing';
import { useShareWhenReady } from '@/components/title/options/useShareWhenReady';
import { TitleActionRow } from '@/components/title/TitleActionRow';
import { titleDetailStyles } from '@/components/title/facts/titleDetailStyles';
import { DotSeparatedText } from '@/components/title/facts/DotSeparatedText';
import { SynopsisSkeleton, TitleHeaderSkeleton } from '@/components/title/facts/TitleHeaderSkeleton';
import type { PlanBadge } from '@/components/title/card/WideTitleCard';
import { WhereToWatchSection } from '@/components/title/watch/WhereToWatchSection';
import type { SportsRecord, WhereToWatchEntry } from '@/constants/records';
import { moderateScale } from '@/theme/scale';
import { getFreeWatchOptions, getProviders } from '@/utils/title/watchOptions';
import { renderDate, getStartNotice } from './sportsDates';
import { LiveBadge } from './LiveBadge';
import { SportsRows } from './SportsRows';
import { TOURNAMENT_PAGE, type SportsPage } from './sportsPages';
import { getSportName } from './getSportName';
import type { useSportsRecord } from './useSportsRecord';
import type { SportsAccess } from './sportsAccess';

type SportsPageContentProps = ReturnType<typeof useSportsRecord> & {
  page: SportsPage;
  /** The service whose logo appears with the facts. */
  watchOption?: WhereToWatchEntry;
  /** The button to watch the match, or to get a plan for the match or tournament. */
  children?: ReactNode;
  access: SportsAccess;
  getPlanBadge: (highlight: SportsRecord) => PlanBadge | undefined;
};

/** The shared content of tournament and match pages. */
export function SportsPageContent({
  id,
  page,
  record,
  name,
  loadedRecord,
  failure,
  retry,
  watchOption,
  getPlanBadge,
  children,
  access,
}: SportsPageContentProps) {
  return (
    // Remount when the page switches to another match or tournament, so that it starts at the top.
    <PageContainer key={id} translucent title={name} textTransform="none">
      {failure === 'notFound' ? (
        <NotFoundView subject={page === TOURNAMENT_PAGE ? 'tournament' : 'match'} />
      ) : failure ? (
        <ErrorView errorKey="sportsdetailerror" handleTryAgain={retry} />
      ) : (
        <View>
          {record ? (
            <>
              <Backdrop page={page} record={record} />
              <View style={titleDetailStyles.facts}>
                <Facts page={page} record={record} logo={watchOption?.provider?.logo_url} />
                <StartNotice record={record} />
                {children}
              </View>
              <Synopsis page={page} record={record} isLoaded={!!loadedRecord} />
              <Actions page={page} record={record} isLoaded={!!loadedRecord} />
              <WhereToWatch page={page} record={record} access={access} isLoaded={!!loadedRecord} />
            </>
          ) : (
            <TitleHeaderSkeleton />
          )}
          <ErrorBoundary>
            <SportsRows page={page} record={loadedRecord} getPlanBadge={getPlanBadge} />
          </ErrorBoundary>
        </View>
      )}
    </PageContainer>
  );
}

type SectionProps = { page: SportsPage; record: SportsRecord };

const Backdrop = ({ page, record }: SectionProps) => (
  <View>
    <PosterImage
      source={page.getImageUrl(record)}
      borderRadius={0}
      style={titleDetailStyles.backDropImageStyles}
    />
    {record.is_live_match && <LiveBadge />}
  </View>
);

function Facts({ page, record, logo }: SectionProps & { logo?: string | null }) {
  const { event_schedule_start_date: start, event_schedule_end_date: end } = record;
  const dates = start && renderDate(start, end);
  return (
    <View>
      <DotSeparatedText
        contentType={record.format && 'Sport'}
        genres={record.format ? [{ name: getSportName(record) }] : undefined}
        providerImage={logo}
      />
      <FactBoxes
        facts={[
          [dates],
          [page.getCertifications(record)],
          ...page.getLanguages(record).map((name) => [name]),
        ]}
      />
    </View>
  );
}

function StartNotice({ record }: { record: SportsRecord }) {
  const notice = !record.is_live_match && getStartNotice(record.event_schedule_start_date);
  return notice && <UpcomingNotice {...notice} isLarge />;
}

function Synopsis({ page, record, isLoaded }: SectionProps & { isLoaded: boolean }) {
  const synopsis = page.getSynopsis(record);
  if (!synopsis && !isLoaded) return <SynopsisSkeleton />;
  return (
    <ExpandableSynopsis
      shortSynopsis={synopsis}
      fullSynopsis={record.full_synopsis || record.short_synopsis}
      storyTitle={record.name}
      sourceName="sports"
    />
  );
}

function Actions({ page, record, isLoaded }: SectionProps & { isLoaded: boolean }) {
  const share = useShareWhenReady(isLoaded || !!record.permalink, () =>
    shareCatalogDetail(record.name ?? '', record.permalink, page.getImageUrl(record)),
  );
  return (
    <TitleActionRow
      data={record}
      onPressLike={() => void toggleLike(record, 'pageWithSports')}
      onPressDisLike={() => void toggleDislike(record)}
      onPressShare={share}
    />
  );
}

/**
 * Lists the services that have the match or tournament:
 * - If no plan includes it, all services, or "Coming Soon" if a match has none yet.
 * - If a plan on sale includes it, only free services. The button above offers the plan.
 * - If the user's plan includes it, nothing.
 */
function WhereToWatch({
  page,
  record,
  isLoaded,
  access: { isNotInAnyPlan, isInUserPlan },
}: SectionProps & { isLoaded: boolean; access: SportsAccess }) {
  const matchToWatch = page.getMatchToWatch(record);
  const isMatch = matchToWatch === record;
  // Some tournaments have no services of their own, but their first match does.
  const recordWithServices =
    getProviders(record).length > 0 ? record : { ...record, where_to_watch: matchToWatch?.where_to_watch };
  const freeWatchOptions = isInUserPlan ? [] : getFreeWatchOptions(recordWithServices);
  const hasContent = isNotInAnyPlan
    ? !!matchToWatch?.where_to_watch?.length || (isMatch && isLoaded)
    : freeWatchOptions.length > 0;
  if (!hasContent) return null;
  return (
    <View style={styles.services}>
      <WhereToWatchSection
        isOnlyWayToWatch={isNotInAnyPlan}
        sectionTitle={isNotInAnyPlan ? 'Where to Watch' : undefined}
        providers={isNotInAnyPlan ? getProviders(recordWithServices) : freeWatchOptions}
        movieData={recordWithServices}
      />
    </View>
  );
}

const styles = StyleSheet.create({ services: { marginTop: moderateScale(6) } });
