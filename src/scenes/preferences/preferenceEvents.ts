import { signedInUserId } from '@/account/currentUser';
import { preferenceDetails } from '@/analytics/analyticsParams';
import { sendRecommendationEvent } from '@/analytics/sendRecommendationEvent';
import { contextStore } from '@/context-store/contextStore';
import { storage } from '@/platform/storage';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { fallbackTo } from '@/utils/caughtErrors';
import { KINDS, type Options, type PreferenceKind } from './preferenceKinds';

type Detail = keyof ReturnType<typeof allDetails>;
type Report = { event: string; event_location: string; details: readonly Detail[] };

const PREFERENCE_DETAILS = ['preferred_providers', 'preferred_languages', 'preferred_genres'] as const;
const PEOPLE_DETAILS = ['favourite_casts', 'favourite_crews'] as const;
const LOCATION_DETAILS = ['page_name', 'event_location'] as const;
const TITLE_LOCATION_DETAILS = ['page_name', 'content_type', 'event_location'] as const;

const ALL_PREFERENCE_DETAILS = [...PREFERENCE_DETAILS, 'formatted_id', ...PEOPLE_DETAILS] as const;
const SERVICE_DETAILS = [...ALL_PREFERENCE_DETAILS, 'name', ...TITLE_LOCATION_DETAILS] as const;
const GENRE_DETAILS = ['preferred_languages', 'preferred_genres', ...LOCATION_DETAILS] as const;
const NO_TITLE = ['title_type', 'name', ...TITLE_LOCATION_DETAILS] as const;

const report = (event: string, event_location: string, ...details: Detail[]): Report => ({
  event,
  event_location,
  details,
});

/**
 * The events that report a choice to the recommendation engine, with the details of each: `known` for users whose taste
 * was asked before, and `first` for those who are asked for the first time.
 */
const REPORTS: Record<PreferenceKind, { known: Report[]; first: Report }> = {
  languages: {
    known: [
      report(
        'preferred_languages',
        'settings_selected_languages',
        ...PREFERENCE_DETAILS,
        ...PEOPLE_DETAILS,
        ...TITLE_LOCATION_DETAILS,
      ),
    ],
    first: report(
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
    known: [
      report('preferred_ottproviders', 'settings_selected_providers', ...SERVICE_DETAILS),
      report('preferred_providers', 'settings_selected_providers', ...SERVICE_DETAILS),
    ],
    first: report('onboarding_selected_providers', 'onboarding_selected_providers', ...SERVICE_DETAILS),
  },
  onboardGenres: {
    known: [report('preferred_genres', 'settings_selected_generes', ...GENRE_DETAILS)],
    first: report('onboarding_preferred_genres', 'onboarding_selected_genres', ...GENRE_DETAILS),
  },
  onboardCasts: {
    known: [
      report('favourite_casts', 'settings_selected_cast', ...ALL_PREFERENCE_DETAILS, 'pageName', ...NO_TITLE),
      report(
        'preferred_cast',
        'settings_selected_cast',
        ...PREFERENCE_DETAILS,
        ...PEOPLE_DETAILS,
        'pageName',
        ...LOCATION_DETAILS,
      ),
    ],
    first: report(
      'onboarding_preferred_cast',
      'onboarding_selected_cast',
      ...PREFERENCE_DETAILS,
      ...PEOPLE_DETAILS,
      'pageName',
      ...LOCATION_DETAILS,
    ),
  },
  onboardCrews: {
    known: [
      report('favourite_crews', 'settings_selected_crew', ...ALL_PREFERENCE_DETAILS, ...NO_TITLE),
      report(
        'preferred_crew',
        'settings_selected_crew',
        ...PREFERENCE_DETAILS,
        ...PEOPLE_DETAILS,
        ...LOCATION_DETAILS,
      ),
    ],
    first: report(
      'onboarding_preferred_crew',
      'onboarding_selected_crew',
      ...ALL_PREFERENCE_DETAILS,
      ...LOCATION_DETAILS,
    ),
  },
};

function allDetails(page_name: string, event_location: string, kind: PreferenceKind, chosen: object[]) {
  const preferences = getOnboardingData(store.getState());
  return {
    ...preferenceDetails({ ...preferences, [kind]: { [KINDS[kind].chosen]: chosen } }),
    ...{ page_name, pageName: page_name, event_location },
    ...{ formatted_id: '', name: '', title_type: '', content_type: '' },
  };
}

function sendReport<Kind extends PreferenceKind>(
  { event, event_location, details }: Report,
  kind: Kind,
  chosen: Options[Kind][],
  pageName: string,
) {
  const all = allDetails(pageName, event_location, kind, chosen);
  return sendRecommendationEvent(
    event,
    Object.fromEntries(details.map((name) => [name, all[name]])),
    signedInUserId(),
  );
}

/** Whether the user's taste was asked before. For services, the phone's own record of that doesn't count. */
async function wasAskedBefore(kind: PreferenceKind): Promise<boolean> {
  if (contextStore.getState().userOnboarded) return true;
  return kind !== 'ottProviders' && !!(await storage.get('isOnboarded').catch(fallbackTo('')));
}

export const reportFirstChoice = <Kind extends PreferenceKind>(
  kind: Kind,
  chosen: Options[Kind][],
  pageName: string,
) => sendReport(REPORTS[kind].first, kind, chosen, pageName);

/** Reports a choice, one event after the other. An empty choice isn't reported. */
export async function reportChoice<Kind extends PreferenceKind>(
  kind: Kind,
  chosen: Options[Kind][],
  pageName: string,
): Promise<void> {
  if (!chosen.length) return;
  const { known, first } = REPORTS[kind];
  for (const report of (await wasAskedBefore(kind)) ? known : [first])
    await sendReport(report, kind, chosen, pageName);
}
