import { memo } from 'react';
import { Pressable, ScrollView, Text, View } from 'react-native';
import type { TitleRecord } from '@/constants/records';
import { actionDispatch } from '@/context-store/contextStore';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { StoreProvider, useContextStore } from '@/context-store/StoreProvider';
import { useTitleFlags } from '@/context-store/useTitleFlags';

const createFilm = (number: number): TitleRecord => ({
  _id: `${number}`,
  strimzo_id: `s${number}`,
  name: `Film ${number}`,
  content_type: 'movie',
});
const createFilms = (count: number) => Array.from({ length: count }, (_film, index) => createFilm(index + 1));

// A feed, and a row on Home that contains some of the same titles as separate records.
dispatchBoth('FETCH_RECOMMENDATIONS_SUCCESS', { response: { result: createFilms(30) } });
actionDispatch('FETCH_SECTION_DATA_SUCCESS', { section: 'widget1', data: createFilms(10) });

const renderCounts = new Map<string, number>();

const Card = memo(function Card({ title, location }: { title: TitleRecord; location: string }) {
  const { liked, hidden } = useTitleFlags(title);
  const cardName = `${title.name} ${location}`;
  renderCounts.set(cardName, (renderCounts.get(cardName) ?? 0) + 1);
  return (
    <View testID="card">
      <Text>{`${cardName}: ${liked ? 'liked' : 'not liked'}, ${hidden ? 'hidden' : 'shown'}, rendered ${renderCounts.get(cardName)}`}</Text>
      <Pressable accessibilityLabel={`Like ${cardName}`} onPress={() => dispatchBoth('LIKE_MOVIE', title)}>
        <Text>Like</Text>
      </Pressable>
      <Pressable accessibilityLabel={`Hide ${cardName}`} onPress={() => dispatchBoth('HIDE_MOVIE', title)}>
        <Text>Hide</Text>
      </Pressable>
    </View>
  );
});

function Cards() {
  const feed = useContextStore((state) => state.recommendations.data);
  const row = useContextStore((state) => state.home.widgets.sections.widget1.data) as TitleRecord[];
  return (
    <ScrollView>
      {feed.map((title) => (
        <Card key={title._id} title={title} location="in the feed" />
      ))}
      {row.map((title) => (
        <Card key={title._id} title={title} location="on Home" />
      ))}
    </ScrollView>
  );
}

/** Forty cards that show how often they have rendered. */
export const App = () => (
  <StoreProvider>
    <Cards />
  </StoreProvider>
);
