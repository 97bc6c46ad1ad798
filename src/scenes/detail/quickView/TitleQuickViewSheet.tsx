import { ScrollView, StyleSheet } from 'react-native';
import { color } from '@/theme/colors';
import { moderateScale, Scale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { ErrorView } from '@/components/page/error/ErrorView';
import { BottomSheet } from '@/components/ui/popup/BottomSheet';
import { QuickViewBody } from './QuickViewBody';
import { QuickViewWatchOptions, WideButton } from './QuickViewWatchOptions';
import { useQuickView } from './useQuickView';

/** The most important facts about a tapped title, in a sheet over the page. */
export function TitleQuickViewSheet() {
  const {
    params,
    title,
    loadStatus,
    isOpen,
    close,
    handleClosed,
    retry,
    handleLikeClick,
    openServiceOrTitlePage,
  } = useQuickView();
  const isFromCalendar = !!params.calendar;
  return (
    <BottomSheet
      isOpen={isOpen}
      onClose={close}
      onHidden={handleClosed}
      height={isFromCalendar ? undefined : Scale.screenHeight - 80}
    >
      <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={styles.content}>
        {loadStatus === 'failed' ? (
          <ErrorView isOnWhite errorKey="movieorshowdetailerror" handleTryAgain={retry} />
        ) : (
          <QuickViewBody
            title={title}
            isFromCalendar={isFromCalendar}
            section={params.section}
            timeSection={params.timeSection}
            sourceWidget={params.sourceWidget}
            onLike={handleLikeClick}
            closeSheet={close}
          />
        )}
      </ScrollView>
      {isFromCalendar ? (
        <WideButton title={UI_TEXT.knowMore} icon="info" onPress={() => openServiceOrTitlePage()} />
      ) : (
        <QuickViewWatchOptions title={params.clickedData} onWatch={openServiceOrTitlePage} />
      )}
    </BottomSheet>
  );
}

const styles = StyleSheet.create({
  content: { paddingBottom: moderateScale(24), backgroundColor: color.white },
});
