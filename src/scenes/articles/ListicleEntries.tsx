import { useMemo, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { useRoute } from '@react-navigation/native';
import { usePageTitles } from '@/account/titles/usePageTitles';
import type { FullArticleRecord, TitleRecord } from '@/constants/records';
import { moderateScale } from '@/theme/scale';
import { useAppNavigation } from '@/utils/appNavigation';
import { getActiveWatchOptions } from '@/utils/title/watchOptions';
import { removeDuplicates } from '@/utils/title/titleIdentity';
import { openPersonPage, type PersonEntry } from '@/components/person/openPersonPage';
import { WatchNowButton } from '@/components/title/watch/WatchNowButton';
import { WatchOptionsSheet, type WatchOptionsSheetHandle } from '@/components/title/watch/WatchOptionsSheet';
import { AddToWatchlistButton } from '@/components/title/watchlist/AddToWatchlistButton';
import { ArticleTitleRow } from './ArticleTitleRow';
import { ArticleEntryRow } from './ArticleEntryRow';

type Entries = NonNullable<FullArticleRecord['list']>;

/** Takes the place of each person in `titles`, so that `titles` and `entries` have the same indexes. */
const EMPTY_TITLE: TitleRecord = {};
const getEntryRecord = (entry: Entries[number]) =>
  entry.movie ?? entry.show ?? entry.cast ?? entry.crew ?? entry;

/** The titles or people of a listicle. Titles have buttons to save and watch them. */
export function ListicleEntries({ list }: { list: Entries }) {
  const { name: routeName } = useRoute();
  const watchOptionsSheet = useRef<WatchOptionsSheetHandle>(null);
  const entries = useMemo(() => removeDuplicates(list, [], getEntryRecord), [list]);
  const titles = usePageTitles(
    useMemo(() => entries.map(({ movie, show }) => movie ?? show ?? EMPTY_TITLE), [entries]),
  );
  return (
    <>
      {titles.map((title, index) =>
        entries[index].movie || entries[index].show ? (
          <ArticleTitleRow key={index} title={title} listNumber={index + 1}>
            <View style={styles.buttons}>
              <AddToWatchlistButton item={title} buttonName="foru" />
              {getActiveWatchOptions(title).length > 0 && (
                <View style={styles.watchButton}>
                  <WatchNowButton
                    item={title}
                    cardIndex={index}
                    pageTitle="listicleDetail"
                    source={routeName}
                    openWatchOptionSheet={(providers) => watchOptionsSheet.current?.show({ providers })}
                  />
                </View>
              )}
            </View>
          </ArticleTitleRow>
        ) : (
          <ArticlePersonRow key={index} entry={entries[index]} listNumber={index + 1} />
        ),
      )}
      <WatchOptionsSheet ref={watchOptionsSheet} />
    </>
  );
}

function ArticlePersonRow({ entry, listNumber }: { entry: PersonEntry; listNumber: number }) {
  const navigation = useAppNavigation();
  const { name: routeName } = useRoute();
  const person = entry.cast ?? entry.crew;
  return (
    <ArticleEntryRow
      name={person?.name}
      imageUrl={person?.headshot}
      listNumber={listNumber}
      captionParts={person?.profession ?? []}
      description={person?.short_bio || person?.full_bio}
      onPress={() => openPersonPage(entry, navigation, routeName)}
    />
  );
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', alignItems: 'center', gap: moderateScale(8), marginTop: moderateScale(6) },
  // Keeps a long service name from pushing the button past the card's edge.
  watchButton: { flexShrink: 1 },
});
