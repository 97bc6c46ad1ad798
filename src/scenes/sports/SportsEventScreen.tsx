import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { toggleDislike, toggleLike } from '@/account/titles/likes';
import { ErrorBoundary } from '@/components/page/error/ErrorBoundary';
import { ErrorView } from '@/components/page/error/ErrorView';
import { NotFoundView } from '@/components/page/error/NotFoundView';
import { PageContainer } from '@/components/page/PageContainer';
import { UpcomingNotice } from '@/components/title/facts/UpcomingNotice';
import { ExpandableSynopsis } from '@/components/title/facts/ExpandableSynopsis';
import { FactBoxes } from '@/components/title/facts/FactBoxes';
import { PosterImage } from '@/components/ui/image/PosterImage';
import { shareCatalogDetail } from '@/components/title/options/sharing';
import { useShare } from '@/components/title/options/useShare';
import { TitleActionRow } from '@/components/title/TitleActionRow';
import { titleDetailStyles } from '@/components/title/facts/titleDetailStyles';
import { DotSeparatedText } from '@/components/title/facts/DotSeparatedText';
import { SynopsisSkeleton, TitleTopSkeleton } from '@/components/title/facts/TitleTopSkeleton';
import type { PlanBadge } from '@/components/title/card/WideTitleCard';
import { WhereToWatchSection } from '@/components/title/watch/WhereToWatchSection';
import type { SportsRecord, WhereToWatchEntry } from '@/constants/records';
import { moderateScale } from '@/theme/scale';
import { getFreeWatchOptions, getProviders } from '@/utils/title/watchOptions';
import { renderDate, getStartNotice } from './eventDates';
import { LiveBadge } from './LiveBadge';
import { SportsRows } from './SportsRows';
import type { SportsPage } from './sportsPages';
import { getSportName } from './getSportName';
import type { useSportsEvent } from './useSportsEvent';
import type { EventAccess } from './watchOffer';

type SportsEventScreenProps = ReturnType<typeof useSportsEvent> & {
  page: SportsPage;
  /** The service whose logo appears with the facts. */
  watchOption?: WhereToWatchEntry;
  /** The button to watch the event or to get a plan for it. */
  children?: ReactNode;
  access: EventAccess;
  getPlanBadge: (highlight: SportsRecord) => PlanBadge | undefined;
};

/** The shared content of the pages for tournaments and matches. */
export function SportsEventScreen({
  id,
  page,
  event,
  name,
  loadedEvent,
  failure,
  retry,
  watchOption,
  getPlanBadge,
  children,
  access,
}: SportsEventScreenProps) {
  return (
    // Remount when the page switches to another event, so that it starts at the top.
    <PageContainer key={id} translucent title={name} textTransform="none">
      {failure === 'notFound' ? (
        <NotFoundView subject={page.route === 'SportsDetail' ? 'tournament' : 'match'} />
      ) : failure ? (
        <ErrorView errorKey="sportsdetailerror" handleTryAgain={retry} />
      ) : (
        <View>
          {event ? (
            <>
              <Backdrop page={page} event={event} />
              <View style={titleDetailStyles.facts}>
                <Facts page={page} event={event} logo={watchOption?.provider?.logo_url} />
                <StartNotice event={event} />
                {children}
              </View>
              <Synopsis page={page} event={event} isLoaded={!!loadedEvent} />
              <Actions page={page} event={event} isLoaded={!!loadedEvent} />
              <WhereToWatch page={page} event={event} access={access} isLoaded={!!loadedEvent} />
            </>
          ) : (
            <TitleTopSkeleton />
          )}
          <ErrorBoundary>
            <SportsRows page={page} event={loadedEvent} getPlanBadge={getPlanBadge} />
          </ErrorBoundary>
        </View>
      )}
    </PageContainer>
  );
}

type SectionProps = { page: SportsPage; event: SportsRecord };

const Backdrop = ({ page, event }: SectionProps) => (
  <View>
    <PosterImage
      source={page.getImageUrl(event)}
      borderRadius={0}
      style={titleDetailStyles.backDropImageStyles}
    />
    {event.is_live_match && <LiveBadge />}
  </View>
);

function Facts({ page, event, logo }: SectionProps & { logo?: string | null }) {
  const { event_schedule_start_date: start, event_schedule_end_date: end } = event;
  const dates = start && renderDate(start, end);
  return (
    <View>
      <DotSeparatedText
        contentType={event.format && 'Sport'}
        genres={event.format ? [{ name: getSportName(event) }] : undefined}
        providerImage={logo}
      />
      <FactBoxes
        facts={[[dates], [page.getCertifications(event)], ...page.getLanguages(event).map((name) => [name])]}
      />
    </View>
  );
}

function StartNotice({ event }: { event: SportsRecord }) {
  const notice = !event.is_live_match && getStartNotice(event.event_schedule_start_date);
  return notice && <UpcomingNotice {...notice} isLarge />;
}

function Synopsis({ page, event, isLoaded }: SectionProps & { isLoaded: boolean }) {
  const synopsis = page.getSynopsis(event);
  if (!synopsis && !isLoaded) return <SynopsisSkeleton />;
  return (
    <ExpandableSynopsis
      shortSynopsis={synopsis}
      fullSynopsis={event.full_synopsis || event.short_synopsis}
      storyTitle={event.name}
      sourceName="sports"
    />
  );
}

function Actions({ page, event, isLoaded }: SectionProps & { isLoaded: boolean }) {
  const share = useShare(isLoaded || !!event.permalink, () =>
    shareCatalogDetail(event.name ?? '', event.permalink, page.getImageUrl(event)),
  );
  return (
    <TitleActionRow
      data={event}
      onPressLike={() => void toggleLike(event, 'withSports')}
      onPressDisLike={() => void toggleDislike(event)}
      onPressShare={share}
    />
  );
}

/**
 * Lists where to watch the event. If a plan on sale includes the event, the button above offers that plan, and this
 * section only lists free services. Users who have such a plan don't see this section. For a match without any service
 * yet, it says "Coming Soon".
 */
function WhereToWatch({
  page,
  event,
  isLoaded,
  access: { isInNoPlan, isInPlan },
}: SectionProps & { isLoaded: boolean; access: EventAccess }) {
  const recordWithServices = page.getRecordWithServices(event);
  const isMatch = recordWithServices === event;
  // Some tournaments have no services of their own, but their first match does.
  const eventWithServices =
    getProviders(event).length > 0 ? event : { ...event, where_to_watch: recordWithServices?.where_to_watch };
  const freeWatchOptions = isInPlan ? [] : getFreeWatchOptions(eventWithServices);
  if (
    isInNoPlan
      ? !recordWithServices?.where_to_watch?.length && !(isMatch && isLoaded)
      : !freeWatchOptions.length
  )
    return null;
  return (
    <View style={styles.services}>
      <WhereToWatchSection
        isOnlyWatchOption={isInNoPlan}
        sectionTitle={isInNoPlan ? 'Where to Watch' : undefined}
        providers={isInNoPlan ? getProviders(eventWithServices) : freeWatchOptions}
        movieData={eventWithServices}
      />
    </View>
  );
}

const styles = StyleSheet.create({ services: { marginTop: moderateScale(6) } });
