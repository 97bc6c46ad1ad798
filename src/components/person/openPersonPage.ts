import { logREAnalytics } from '@/account/recommendationEvents';
import { getFormattedMovieId, getPreferredLanguages } from '@/analytics/analyticsParams';
import { ACTOR_TYPE } from '@/constants/contentTypes';
import type { PersonRecord } from '@/constants/records';
import { SCREENS } from '@/constants/screens';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import type { AppNavigation } from '@/utils/appNavigation';
import { getTitleId } from '@/utils/title/titleFacts';

export type PersonEntry = {
  cast?: PersonRecord;
  character_name?: string;
  crew?: PersonRecord;
  role_name?: string;
};

/** Reports the tap on a cast or crew member, and opens their page if they have one. */
export function openPersonPage(
  entry: PersonEntry,
  navigation: Pick<AppNavigation, 'push'>,
  routeName: string,
): void {
  const isCast = !!entry.cast;
  const person = entry.cast ?? entry.crew;
  if (!person) return;

  if (person.content_type) {
    logREAnalytics(isCast ? 'cast_click' : 'crew_click', {
      preferred_languages: getPreferredLanguages(
        getOnboardingData(store.getState()).languages.selectedLanguages,
      ),
      formatted_id: getFormattedMovieId(person),
      name: person.name,
      page_name: routeName,
      content_type: person.content_type,
      title_name: person.name,
      title_id: getTitleId(person),
      event_location: `${routeName}_${person.content_type.replaceAll(' ', '_')}`,
    });
  }
  if (!getTitleId(person)) return;
  navigation.push('CastDetail', {
    id: getTitleId(person),
    type: isCast ? ACTOR_TYPE.CAST : ACTOR_TYPE.CREW,
    source: routeName,
    seoUrl: person.seo_url,
    sourceWidget: isCast ? SCREENS.CAST : SCREENS.CREW,
    keywordSearched: '',
    item: person,
  });
}
