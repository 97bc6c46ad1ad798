import type { StyleProp, ViewStyle } from 'react-native';
import { AddToWatchlistButton } from '@/components/title/watchlist/AddToWatchlistButton';
import { TitlePosterCard } from '@/components/title/card/TitlePosterCard';
import type { TitleRecord } from '@/constants/records';
import { useAppNavigation } from '@/utils/appNavigation';
import { getTitleDetailParams } from '@/utils/title/titleDetailParams';
import { getPosterURL, getTitleId } from '@/utils/title/titleFacts';
import { reportSimilarTitleClick } from './similarTitlesScreenEvents';

type SimilarTitleGridCardProps = {
  title: TitleRecord;
  section: string;
  pageName: string;
  style?: StyleProp<ViewStyle>;
};

export function SimilarTitleGridCard({ title, section, pageName, style }: SimilarTitleGridCardProps) {
  const navigation = useAppNavigation();
  const openTitle = () => {
    if (!getTitleId(title) || !navigation.isFocused()) return;
    reportSimilarTitleClick(title);
    navigation.push('MovieDetail', getTitleDetailParams(title, pageName));
  };
  return (
    <TitlePosterCard
      showData={title}
      source={getPosterURL(title)}
      showDetails
      onPress={openTitle}
      style={style}
      WatchListButton={
        <AddToWatchlistButton item={title} section={section} buttonName="onlyWatchListButton" />
      }
    />
  );
}
