import { useEffect, useState } from 'react';
import { KeyboardAvoidingView, StyleSheet } from 'react-native';
import { useSelector } from 'react-redux';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { MainHeader } from '@/components/page/header/MainHeader';
import { ScreenBackground } from '@/components/page/ScreenBackground';
import { useReportTabVisit } from '@/components/page/useReportTabVisit';
import * as smartlook from '@/platform/analytics/smartlook';
import { platformName } from '@/platform/platformName';
import { useLoad } from '@/platform/useLoad';
import type { RootState } from '@/store/rootReducers';
import { dispatchRequest } from '@/store/dispatchRequest';
import { SearchBar } from './SearchBar';
import { SearchContent } from './SearchContent';
import { SearchResultTabs } from './SearchResultTabs';
import { StoriesFilterButton } from './stories/StoriesFilterButton';
import { StoriesFilterSheet } from './stories/StoriesFilterSheet';
import { useSearch } from './useSearch';
import { useVoiceSearch } from './voice/useVoiceSearch';
import { VoiceSearchModal } from './voice/VoiceSearchModal';

export function SearchScreen() {
  const { text, tab, content, storyFilter, ...search } = useSearch();
  const voice = useVoiceSearch(search.handlePhrase);
  const [isFilterOpen, setIsFilterOpen] = useState(false);

  useReportTabVisit({ eventAction: 'search', screenName: '/search', screenClass: '/search' });
  useEffect(() => smartlook.trackNavigation('Search', 'enter'), []);
  useReportHasSearched();
  useLoad(async () => {
    // Preload the first services for the page that lists them all.
    await dispatchRequest('INITIATE_FETCH_SERVICE_PROVIDERS_LIST', { limit: 15, platform: platformName() });
    return true;
  });

  return (
    <ScreenBackground edges="bottom">
      {/* On iOS, the lists themselves make room for the keyboard. */}
      <KeyboardAvoidingView behavior="padding" enabled={platformName() === 'android'} style={styles.page}>
        <MainHeader screenName="HomeScreen" />
        <SearchBar
          value={text}
          onChangeText={search.handleTyping}
          onClear={search.clear}
          onSubmit={search.handleSubmit}
          onFocusChange={search.handleFocusChange}
          onMicPress={voice.startListening}
        />
        {text !== '' && <SearchResultTabs selectedTab={tab} onSelect={search.chooseTab} />}
        <SearchContent content={content} />
        {tab === 'Stories' && <StoriesFilterButton onPress={() => setIsFilterOpen(true)} />}
      </KeyboardAvoidingView>
      <StoriesFilterSheet
        isOpen={isFilterOpen}
        onClose={() => setIsFilterOpen(false)}
        appliedFilter={storyFilter}
        onApply={search.filterStories}
      />
      <VoiceSearchModal {...voice} />
    </ScreenBackground>
  );
}

/** Reports whether there are recent searches, as a screen view with the name "yes" or "no". */
function useReportHasSearched(): void {
  const recentSearches = useSelector((state: RootState) => state.searchResults.searchResults.recentHistory);
  useEffect(() => {
    void analyticsTracker.screenView(recentSearches.length ? 'yes' : 'no');
  }, [recentSearches]);
}

const styles = StyleSheet.create({ page: { flex: 1 } });
