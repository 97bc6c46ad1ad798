import { StyleSheet, View } from 'react-native';
import { PageContainer } from '@/components/page/PageContainer';
import { PosterCard } from '@/components/ui/image/PosterCard';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { useAppNavigation } from '@/utils/appNavigation';
import { moods } from './moods';

/** Lets users choose a mood. No page opens this screen yet. */
export function MoodPickerScreen() {
  const navigation = useAppNavigation();
  return (
    <PageContainer title={UI_TEXT.allMoods} translucent>
      <View style={styles.grid}>
        {moods.map(({ name, image }, index) => (
          <PosterCard
            key={name}
            accessibilityLabel={name}
            source={image}
            onPress={() => navigation.push('SelectedMoodScreen', { selectedIndex: index })}
          />
        ))}
      </View>
    </PageContainer>
  );
}

const styles = StyleSheet.create({
  grid: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    rowGap: moderateScale(25),
    marginTop: moderateScale(12),
    marginHorizontal: PAGE_MARGIN,
  },
});
