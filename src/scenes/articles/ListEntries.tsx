import { useMemo, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { useRoute } from '@react-navigation/native';
import { usePageTitles } from '@/account/titles/usePageTitles';
import type { FullArticleRecord, TitleRecord } from '@/constants/records';
import { moderateScale } from '@/theme/scale';
import { useAppNavigation } from '@/utils/appNavigation';
import { getActiveShowings } from '@/utils/title/showings';
import { removeDuplicates } from '@/utils/title/titleIdentity';
import { openPersonPage, type PersonEntry } from '@/components/person/openPersonPage';
import { WatchNowButton } from '@/components/title/watch/WatchNowButton';
import { WatchOptionsSheet, type WatchOptionsSheetHandle } from '@/components/title/watch/WatchOptionsSheet';
import { AddToWatchlistButton } from '@/components/title/watchlist/AddToWatchlistButton';
import { ArticleTitleRow } from './ArticleTitleRow';
import { EntryRow } from './EntryRow';

type Entries = NonNullable<FullArticleRecord['list']>;

const NOT_A_TITLE: TitleRecord = {};
const getEntryRecord = (entry: Entries[number]) =>
  entry.movie ?? entry.show ?? entry.cast ?? entry.crew ?? entry;

/** The titles or people of a listicle. Titles have buttons to save and watch them. */
export function ListEntries({ list }: { list: Entries }) {
  const { name: source } = useRoute();
  const watchOptions = useRef<WatchOptionsSheetHandle>(null);
  const entries = useMemo(() => removeDuplicates(list, [], getEntryRecord), [list]);
  const titles = usePageTitles(
    useMemo(() => entries.map(({ movie, show }) => movie ?? show ?? NOT_A_TITLE), [entries]),
  );
  return (
    <>
      {titles.map((title, place) =>
        entries[place].movie || entries[place].show ? (
          <ArticleTitleRow key={place} title={title} place={place + 1}>
            <View style={styles.buttons}>
              <AddToWatchlistButton item={title} buttonName="foru" />
              {getActiveShowings(title).length > 0 && (
                <View style={styles.watch}>
                  <WatchNowButton
                    item={title}
                    cardIndex={place}
                    pageTitle="listicleDetail"
                    source={source}
                    openWatchOptionSheet={(providers) => watchOptions.current?.show({ providers })}
                  />
                </View>
              )}
            </View>
          </ArticleTitleRow>
        ) : (
          <ArticlePersonRow key={place} entry={entries[place]} place={place + 1} />
        ),
      )}
      <WatchOptionsSheet ref={watchOptions} />
    </>
  );
}

function ArticlePersonRow({ entry, place }: { entry: PersonEntry; place: number }) {
  const navigation = useAppNavigation();
  const { name: routeName } = useRoute();
  const person = entry.cast ?? entry.crew;
  return (
    <EntryRow
      name={person?.name}
      picture={person?.headshot}
      place={place}
      facts={person?.profession ?? []}
      text={person?.short_bio || person?.full_bio}
      onPress={() => openPersonPage(entry, navigation, routeName)}
    />
  );
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', alignItems: 'center', gap: moderateScale(8), marginTop: moderateScale(6) },
  // Keeps long service names on the card.
  watch: { flexShrink: 1 },
});
