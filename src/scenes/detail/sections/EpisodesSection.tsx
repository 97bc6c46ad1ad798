import { memo, useMemo, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useIsSignedIn } from '@/account/currentUser';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { SectionTitle } from '@/components/ui/text/SectionTitle';
import { LazyView } from '@/components/ui/scroll/LazyView';
import type { EpisodeRecord, TitleRecord } from '@/constants/records';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { joinWithSlashes } from '@/utils/text';
import { getFirstGenre, getPrimaryLanguage } from '@/utils/title/titleFacts';
import { getSeasonId, getSeasonOptions, type EpisodeFilterOption } from '../episodes/episodeFilter';
import { EpisodeRow, EPISODE_HEIGHT_WITH_GAP } from '../episodes/EpisodeRow';
import { SeasonPickerSheet, type SeasonPickerSheetHandle } from '../episodes/SeasonPickerSheet';

type EpisodesSectionProps = {
  title: TitleRecord;
  /** All episodes of the series, in viewing order. */
  episodes: EpisodeRecord[];
  onSelect: (episode: EpisodeRecord) => void;
};

const MAX_COLLAPSED_EPISODES = 5;

/** The episodes of one season. A long list is collapsed at first. */
export const EpisodesSection = memo(function EpisodesSection({
  title,
  episodes,
  onSelect,
}: EpisodesSectionProps) {
  const seasons = useMemo(() => getSeasonOptions(episodes).sort((a, b) => a.id - b.id), [episodes]);
  const [selectedSeasonId, setSelectedSeasonId] = useState<number>();
  const [isExpanded, setIsExpanded] = useState(false);
  const picker = useRef<SeasonPickerSheetHandle>(null);
  const isSignedIn = useIsSignedIn();
  if (episodes.length === 0) return null;

  const season = seasons.find(({ id }) => id === selectedSeasonId) ?? seasons[0];
  const seasonEpisodes = episodes.filter((episode) => getSeasonId(episode) === season?.id);
  // If a series has only a few episodes in total, show them all, whatever their episode numbers.
  const isHiddenWhenCollapsed = ({ episode_number }: EpisodeRecord, index: number) =>
    episodes.length > MAX_COLLAPSED_EPISODES && (episode_number ?? index + 1) > MAX_COLLAPSED_EPISODES;
  const isCollapsible = seasonEpisodes.some(isHiddenWhenCollapsed);
  const visibleEpisodes = isExpanded
    ? seasonEpisodes
    : seasonEpisodes.filter((episode, index) => !isHiddenWhenCollapsed(episode, index));

  const chooseSeason = ({ id }: EpisodeFilterOption) => {
    picker.current?.hide();
    setSelectedSeasonId(id);
    setIsExpanded(false);
    reportSeasonChange(season.id, title);
  };

  return (
    <View style={styles.section}>
      <View style={styles.header}>
        <SectionTitle text="Episodes" style={styles.heading} />
        {season && (
          <Touchable
            hitSlop={5}
            disabled={seasons.length === 1}
            onPress={() => picker.current?.show({ title: title.name ?? '', onPressSeason: chooseSeason })}
            style={styles.seasonButton}
          >
            <AppText text={season.value} fontStyle="medium" style={styles.season} />
            {seasons.length > 1 && <Arrow isUp={isExpanded} />}
          </Touchable>
        )}
      </View>
      <LazyView height={visibleEpisodes.length * EPISODE_HEIGHT_WITH_GAP}>
        {visibleEpisodes.map((episode, index) => (
          <EpisodeRow
            key={`key${index}`}
            episode={episode}
            hasPlayBadge={isSignedIn}
            onPress={() => onSelect(episode)}
          />
        ))}
      </LazyView>
      {isCollapsible && (
        <Touchable hitSlop={8} onPress={() => setIsExpanded(!isExpanded)} style={styles.toggle}>
          <AppText text={UI_TEXT.seeAllEpisodes} fontStyle="semiBold" style={styles.toggleText} />
          <Arrow isUp={isExpanded} />
        </Touchable>
      )}
      <SeasonPickerSheet ref={picker} seasons={seasons} selectedSeason={season?.id} />
    </View>
  );
});

const Arrow = ({ isUp }: { isUp: boolean }) => (
  <Image source={IMAGES.downArrowMark} contentFit="contain" style={[styles.arrow, isUp && styles.flipped]} />
);

function reportSeasonChange(previousSeasonId: number, title: TitleRecord): void {
  analyticsTracker.track('season_dropdown_episodes', {
    eventAction: `${previousSeasonId}/showdetail`,
    eventLabel: joinWithSlashes(
      title.name,
      getPrimaryLanguage(title),
      getFirstGenre(title),
      title.strimzo_id,
    ),
  });
}

const styles = StyleSheet.create({
  section: { marginTop: moderateScale(22) },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    marginHorizontal: PAGE_MARGIN,
    marginBottom: moderateScale(12),
  },
  heading: { fontSize: moderateScale(15) },
  seasonButton: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    width: moderateScale(140),
    height: moderateScale(35),
    paddingHorizontal: moderateScale(12),
    borderWidth: 1,
    borderRadius: moderateScale(6),
    borderColor: color.frame,
  },
  season: { color: color.white, fontSize: moderateScale(13) },
  arrow: { width: moderateScale(10), height: moderateScale(10) },
  flipped: { transform: [{ rotate: '180deg' }] },
  toggle: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: moderateScale(8),
    paddingVertical: moderateScale(8),
  },
  toggleText: { color: color.white, fontSize: moderateScale(12) },
});
