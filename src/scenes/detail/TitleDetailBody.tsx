import { StyleSheet, View } from 'react-native';
import { trackErrorEvent } from '@/analytics/analyticsParams';
import { ErrorView } from '@/components/page/ErrorView';
import { PageContainer } from '@/components/page/PageContainer';
import { Text } from '@/components/ui/Text';
import { PosterImage } from '@/components/title/PosterImage';
import { color } from '@/theme/colors';
import { moderateScale, Scale } from '@/theme/scale';
import { removeHTMLTags } from '@/utils/text';
import { getPosterURL } from '@/utils/titleFacts';
import { loadTitleDetail } from './loadTitleDetail';
import { usePageState, useTitlePage } from './TitlePageContext';

export function TitleDetailBody() {
  const page = useTitlePage();
  const title = usePageState(({ titleData }) => titleData);
  const isDataLoaded = usePageState((state) => state.isDataLoaded);
  const hasError = usePageState((state) => state.hasError);

  const retryTitleDetail = () => {
    void loadTitleDetail(page);
    void trackErrorEvent('movieorshowdetailerror', 'Oops ! Something went wrong', page.now().errorMessage);
  };

  return (
    <PageContainer translucent title={title.name} isDataLoaded={isDataLoaded || !!title.name}>
      {hasError ? (
        <ErrorView handleTryAgain={retryTitleDetail} />
      ) : (
        <View>
          <PosterImage source={getPosterURL(title, true)} style={styles.still} />
          <Text text={title.name ?? ''} style={styles.name} />
          <Text
            text={removeHTMLTags(title.full_synopsis || title.short_synopsis) || ''}
            style={styles.synopsis}
          />
        </View>
      )}
    </PageContainer>
  );
}

const styles = StyleSheet.create({
  still: { width: '100%', height: Scale.screenWidth * 0.5625 },
  name: { margin: moderateScale(15), color: color.white, fontSize: moderateScale(20) },
  synopsis: { marginHorizontal: moderateScale(15), color: color.white },
});
