import { memo } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import type { RankingEntry, TitleRecord } from '@/constants/records';
import { useTitleFlags } from '@/context-store/useTitleFlags';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { getPosterURL } from '@/utils/title/titleFacts';
import { AddToWatchlistButton } from '../watchlist/AddToWatchlistButton';
import { getRowType } from './rowTypes';
import { TitlePosterCard } from './TitlePosterCard';
import { useRowTitlePress } from './useRowTitlePress';
import { useTrailerEntries } from './useTrailerEntries';

type RowTitleCardProps = {
  item: TitleRecord;
  /** All titles in the row or grid. */
  allData: TitleRecord[];
  /** The row's key. `rowTypes.ts` lists the rows that differ from the default. */
  section?: string;
  /** The row's heading. */
  widgetName?: string;
  pageName?: string;
  style?: StyleProp<ViewStyle>;
  fromSeeAll?: boolean;
  handleAddToWatch?: (title: TitleRecord) => void;
};

const NO_TRAILER_ENTRIES: RankingEntry[] = [];

function getImageUrl(title: TitleRecord, section: string): string {
  const backdrop = title.backdrops?.[0];
  // A backdrop may be an empty list, which doesn't count as an image.
  const hasBackdrop = backdrop && !(Array.isArray(backdrop) && backdrop.length === 0);
  return getPosterURL(title, getRowType(section).isWide && hasBackdrop);
}

/** A title, match or tournament in a Home row, or in the grid behind its "See All". */
export const RowTitleCard = memo(function RowTitleCard(props: RowTitleCardProps) {
  return getRowType(props.section).opens === 'trailer' ? <RowTrailerCard {...props} /> : <Card {...props} />;
});

/** Also loads the trailers that aren't in the row, because the player goes on to play them. */
function RowTrailerCard(props: RowTitleCardProps) {
  return <Card {...props} allTrailerEntries={useTrailerEntries()} />;
}

function Card({
  item,
  allData,
  section = '',
  widgetName = '',
  pageName = '',
  style,
  fromSeeAll = false,
  handleAddToWatch,
  allTrailerEntries = NO_TRAILER_ENTRIES,
}: RowTitleCardProps & { allTrailerEntries?: RankingEntry[] }) {
  const handlePress = useRowTitlePress({
    item,
    allData,
    allTrailerEntries,
    section,
    widgetName,
    pageName,
    fromSeeAll,
  });
  const { hidden, addedToWatchList } = useTitleFlags(item);
  if (hidden) return null;
  return (
    <TitlePosterCard
      showData={item}
      source={getImageUrl(item, section)}
      section={section}
      showDetails
      onPress={handlePress}
      style={style}
      WatchListButton={
        <AddToWatchlistButton
          item={item}
          section={section}
          buttonName="onlyWatchListButton"
          imageStyle={addedToWatchList ? SAVED_ICON_STYLE : ADD_ICON_STYLE}
          onPress={handleAddToWatch}
        />
      }
    />
  );
}

const SAVED_ICON_STYLE = { width: moderateScale(14), height: moderateScale(14) };
const ADD_ICON_STYLE = { width: moderateScale(10), height: moderateScale(10), tintColor: color.softText };
