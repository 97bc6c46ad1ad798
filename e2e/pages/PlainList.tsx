import { memo, useEffect, useState } from 'react';
import { StyleSheet, Text, TouchableOpacity, View } from 'react-native';
import { FlashList } from '@shopify/flash-list';
import { Image } from '@/platform/Image';
import { getWebpUrl } from '@/utils/imageUrls';

type Title = { _id: string; name: string; posters: string[] };

const { columns = '1', titles: limit } = Object.fromEntries(new URLSearchParams(window.location.search));
const BUTTONS = ['Add', 'Like', 'Dislike', 'Trailer', 'Watch', 'Options', 'Why'];
const POSTER_WIDTH = 132;
const POSTER_HEIGHT = 195;

const noop = () => {};

/** As complex as a card in the feed: a poster, ten lines of text and nine buttons. */
const FeedCard = memo(({ title }: { title: Title }) => (
  <TouchableOpacity testID="row" onPress={noop} style={styles.card}>
    <Poster title={title} />
    <View style={styles.details}>
      <Text style={styles.name}>{title.name}</Text>
      <Text style={styles.text}>Movie</Text>
      <Text style={styles.text}>Drama · Crime</Text>
      <View style={styles.buttons}>
        {BUTTONS.map((name) => (
          <TouchableOpacity key={name} onPress={noop} style={styles.button}>
            <Text style={styles.text}>{name}</Text>
          </TouchableOpacity>
        ))}
      </View>
    </View>
  </TouchableOpacity>
));

/** As complex as a card in a grid: a poster, four lines of text and three buttons. */
const GridCard = memo(({ title }: { title: Title }) => (
  <TouchableOpacity testID="row" onPress={noop} style={styles.card}>
    <View>
      <Poster title={title} />
      <Text style={styles.text}>8.1</Text>
      <TouchableOpacity onPress={noop}>
        <Text style={styles.text}>Add</Text>
      </TouchableOpacity>
      <Text style={styles.name}>{title.name}</Text>
      <Text style={styles.text}>Movie</Text>
    </View>
  </TouchableOpacity>
));

const Poster = ({ title }: { title: Title }) => (
  <TouchableOpacity onPress={noop}>
    <Image
      source={{ uri: getWebpUrl(POSTER_WIDTH, POSTER_HEIGHT, title.posters[0]) }}
      style={styles.poster}
    />
  </TouchableOpacity>
);

/** Plain cards in the list component of the app's feeds and grids, as a baseline for benchmarks. */
export function App() {
  const [titles, setTitles] = useState<Title[]>([]);
  useEffect(() => {
    const request = { method: 'POST', headers: { 'Content-Type': 'application/json' } };
    void fetch('/content/v2.1/mobile/re/filter/foryou', { ...request, body: JSON.stringify({ limit }) })
      .then((response) => response.json())
      .then(({ result }) => setTitles(result));
  }, []);
  const Card = columns === '1' ? FeedCard : GridCard;
  return (
    <View style={styles.page}>
      <FlashList
        testID="list"
        data={titles}
        numColumns={Number(columns)}
        keyExtractor={(_title, index) => String(index)}
        maintainVisibleContentPosition={{ disabled: true }}
        renderItem={({ item }) => <Card title={item} />}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  card: { flexDirection: 'row', margin: 6 },
  poster: { width: POSTER_WIDTH, height: POSTER_HEIGHT, borderRadius: 10 },
  details: { flex: 1, marginLeft: 10 },
  name: { fontSize: 16 },
  text: { fontSize: 12 },
  buttons: { flexDirection: 'row', flexWrap: 'wrap' },
  button: { padding: 8, borderWidth: 1, borderRadius: 6 },
});
