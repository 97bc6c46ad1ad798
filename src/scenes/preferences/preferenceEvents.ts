import { getSignedInUserId } from '@/account/currentUser';
import { getPreferenceDetails } from '@/analytics/analyticsParams';
import { sendRecommendationEvent } from '@/analytics/sendRecommendationEvent';
import { contextStore } from '@/context-store/contextStore';
import { storage } from '@/platform/storage';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { fallbackTo } from '@/utils/caughtErrors';
import { PREFERENCE_KINDS, type OptionTypes, type PreferenceKind } from './preferenceKinds';

// The recommendation engine expects exactly these events, even where they look odd. For example, some details are
// always empty, and some choices are sent as two events.

type DetailName = keyof ReturnType<typeof getDetailValues>;
type Report = { event: string; event_location: string; details: readonly DetailName[] };

const PREFERENCE_DETAILS = ['preferred_providers', 'preferred_languages', 'preferred_genres'] as const;
const PEOPLE_DETAILS = ['favourite_casts', 'favourite_crews'] as const;
const LOCATION_DETAILS = ['page_name', 'event_location'] as const;
const TITLE_LOCATION_DETAILS = ['page_name', 'content_type', 'event_location'] as const;

const ALL_PREFERENCE_DETAILS = [...PREFERENCE_DETAILS, 'formatted_id', ...PEOPLE_DETAILS] as const;
const SERVICE_DETAILS = [...ALL_PREFERENCE_DETAILS, 'name', ...TITLE_LOCATION_DETAILS] as const;
const GENRE_DETAILS = ['preferred_languages', 'preferred_genres', ...LOCATION_DETAILS] as const;
const TITLE_DETAILS = ['title_type', 'name', ...TITLE_LOCATION_DETAILS] as const;

const createReport = (event: string, event_location: string, ...details: DetailName[]): Report => ({
  event,
  event_location,
  details,
});

/** Events for the recommendation engine: `returning` for users who were onboarded before, `onboarding` for others. */
const REPORTS: Record<PreferenceKind, { returning: Report[]; onboarding: Report }> = {
  languages: {
    returning: [
      createReport(
        'preferred_languages',
        'settings_selected_languages',
        ...PREFERENCE_DETAILS,
        ...PEOPLE_DETAILS,
        ...TITLE_LOCATION_DETAILS,
      ),
    ],
    onboarding: createReport(
      'onboarding_preferred_languages',
      'onboarding_selected_languages',
      ...PREFERENCE_DETAILS,
      'name',
      'formatted_id',
      ...PEOPLE_DETAILS,
      ...TITLE_LOCATION_DETAILS,
    ),
  },
  ottProviders: {
    returning: [
      createReport('preferred_ottproviders', 'settings_selected_providers', ...SERVICE_DETAILS),
      createReport('preferred_providers', 'settings_selected_providers', ...SERVICE_DETAILS),
    ],
    onboarding: createReport(
      'onboarding_selected_providers',
      'onboarding_selected_providers',
      ...SERVICE_DETAILS,
    ),
  },
  onboardGenres: {
    // The misspelling "generes" is part of the event.
    returning: [createReport('preferred_genres', 'settings_selected_generes', ...GENRE_DETAILS)],
    onboarding: createReport('onboarding_preferred_genres', 'onboarding_selected_genres', ...GENRE_DETAILS),
  },
  onboardCasts: {
    returning: [
      createReport(
        'favourite_casts',
        'settings_selected_cast',
        ...ALL_PREFERENCE_DETAILS,
        'pageName',
        ...TITLE_DETAILS,
      ),
      createReport(
        'preferred_cast',
        'settings_selected_cast',
        ...PREFERENCE_DETAILS,
        ...PEOPLE_DETAILS,
        'pageName',
        ...LOCATION_DETAILS,
      ),
    ],
    onboarding: createReport(
      'onboarding_preferred_cast',
      'onboarding_selected_cast',
      ...PREFERENCE_DETAILS,
      ...PEOPLE_DETAILS,
      'pageName',
      ...LOCATION_DETAILS,
    ),
  },
  onboardCrews: {
    returning: [
      createReport('favourite_crews', 'settings_selected_crew', ...ALL_PREFERENCE_DETAILS, ...TITLE_DETAILS),
      createReport(
        'preferred_crew',
        'settings_selected_crew',
        ...PREFERENCE_DETAILS,
        ...PEOPLE_DETAILS,
        ...LOCATION_DETAILS,
      ),
    ],
    onboarding: createReport(
      'onboarding_preferred_crew',
      'onboarding_selected_crew',
      ...ALL_PREFERENCE_DETAILS,
      ...LOCATION_DETAILS,
    ),
  },
};

function getDetailValues(
  page_name: string,
  event_location: string,
  kind: PreferenceKind,
  selected: object[],
) {
  const preferences = getOnboardingData(store.getState());
  return {
    ...getPreferenceDetails({ ...preferences, [kind]: { [PREFERENCE_KINDS[kind].selectedField]: selected } }),
    page_name,
    pageName: page_name,
    event_location,
    formatted_id: '',
    name: '',
    title_type: '',
    content_type: '',
  };
}

function sendReport<Kind extends PreferenceKind>(
  { event, event_location, details }: Report,
  kind: Kind,
  selected: OptionTypes[Kind][],
  pageName: string,
) {
  const values = getDetailValues(pageName, event_location, kind, selected);
  return sendRecommendationEvent(
    event,
    Object.fromEntries(details.map((name) => [name, values[name]])),
    getSignedInUserId(),
  );
}

/**
 * Whether the user was onboarded before. For services, the `isOnboarded` flag on the device doesn't count. For other
 * kinds, even the value "false" counts, because it means that the user has skipped the swipe deck.
 */
async function checkIfReturningUser(kind: PreferenceKind): Promise<boolean> {
  if (contextStore.getState().userOnboarded) return true;
  return kind !== 'ottProviders' && !!(await storage.get('isOnboarded').catch(fallbackTo('')));
}

/** Reports the selection when the user skips a page of onboarding, even if nothing is selected. */
export const reportChoiceOnSkip = <Kind extends PreferenceKind>(
  kind: Kind,
  selected: OptionTypes[Kind][],
  pageName: string,
) => sendReport(REPORTS[kind].onboarding, kind, selected, pageName);

/** Reports the user's choice, unless it's empty. If that takes two events, they are sent one after the other. */
export async function reportPreferenceChoice<Kind extends PreferenceKind>(
  kind: Kind,
  selected: OptionTypes[Kind][],
  pageName: string,
): Promise<void> {
  if (!selected.length) return;
  const { returning, onboarding } = REPORTS[kind];
  for (const report of (await checkIfReturningUser(kind)) ? returning : [onboarding])
    await sendReport(report, kind, selected, pageName);
}
