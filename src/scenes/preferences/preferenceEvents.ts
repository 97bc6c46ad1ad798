import { signedInUserId } from '@/account/currentUser';
import { preferenceDetails } from '@/analytics/analyticsParams';
import { sendEngineEvent } from '@/analytics/sendEngineEvent';
import { contextStore } from '@/context-store/contextStore';
import { storage } from '@/platform/storage';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { otherwise } from '@/utils/caught';
import { KINDS, type Options, type PreferenceKind } from './preferenceKinds';

type Detail = keyof ReturnType<typeof allDetails>;
type Report = { event: string; event_location: string; details: readonly Detail[] };

const TASTE = ['preferred_providers', 'preferred_languages', 'preferred_genres'] as const;
const PEOPLE = ['favourite_casts', 'favourite_crews'] as const;
const PLACE = ['page_name', 'event_location'] as const;
const PLACE_OF_TITLE = ['page_name', 'content_type', 'event_location'] as const;

const ALL_TASTE = [...TASTE, 'formatted_id', ...PEOPLE] as const;
const ABOUT_SERVICES = [...ALL_TASTE, 'name', ...PLACE_OF_TITLE] as const;
const ABOUT_GENRES = ['preferred_languages', 'preferred_genres', ...PLACE] as const;
const NO_TITLE = ['title_type', 'name', ...PLACE_OF_TITLE] as const;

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
      report('preferred_languages', 'settings_selected_languages', ...TASTE, ...PEOPLE, ...PLACE_OF_TITLE),
    ],
    first: report(
      'onboarding_preferred_languages',
      'onboarding_selected_languages',
      ...TASTE,
      'name',
      'formatted_id',
      ...PEOPLE,
      ...PLACE_OF_TITLE,
    ),
  },
  ottProviders: {
    known: [
      report('preferred_ottproviders', 'settings_selected_providers', ...ABOUT_SERVICES),
      report('preferred_providers', 'settings_selected_providers', ...ABOUT_SERVICES),
    ],
    first: report('onboarding_selected_providers', 'onboarding_selected_providers', ...ABOUT_SERVICES),
  },
  onboardGenres: {
    known: [report('preferred_genres', 'settings_selected_generes', ...ABOUT_GENRES)],
    first: report('onboarding_preferred_genres', 'onboarding_selected_genres', ...ABOUT_GENRES),
  },
  onboardCasts: {
    known: [
      report('favourite_casts', 'settings_selected_cast', ...ALL_TASTE, 'pageName', ...NO_TITLE),
      report('preferred_cast', 'settings_selected_cast', ...TASTE, ...PEOPLE, 'pageName', ...PLACE),
    ],
    first: report(
      'onboarding_preferred_cast',
      'onboarding_selected_cast',
      ...TASTE,
      ...PEOPLE,
      'pageName',
      ...PLACE,
    ),
  },
  onboardCrews: {
    known: [
      report('favourite_crews', 'settings_selected_crew', ...ALL_TASTE, ...NO_TITLE),
      report('preferred_crew', 'settings_selected_crew', ...TASTE, ...PEOPLE, ...PLACE),
    ],
    first: report('onboarding_preferred_crew', 'onboarding_selected_crew', ...ALL_TASTE, ...PLACE),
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

function send<Kind extends PreferenceKind>(
  { event, event_location, details }: Report,
  kind: Kind,
  chosen: Options[Kind][],
  pageName: string,
) {
  const all = allDetails(pageName, event_location, kind, chosen);
  return sendEngineEvent(
    event,
    Object.fromEntries(details.map((name) => [name, all[name]])),
    signedInUserId(),
  );
}

/** Whether the user's taste was asked before. For services, the phone's own record of that doesn't count. */
async function isKnown(kind: PreferenceKind): Promise<boolean> {
  if (contextStore.getState().userOnboarded) return true;
  return kind !== 'ottProviders' && !!(await storage.get('isOnboarded').catch(otherwise('')));
}

export const reportFirstChoice = <Kind extends PreferenceKind>(
  kind: Kind,
  chosen: Options[Kind][],
  pageName: string,
) => send(REPORTS[kind].first, kind, chosen, pageName);

/** Reports a choice, one event after the other. An empty choice isn't reported. */
export async function reportChoice<Kind extends PreferenceKind>(
  kind: Kind,
  chosen: Options[Kind][],
  pageName: string,
): Promise<void> {
  if (!chosen.length) return;
  const { known, first } = REPORTS[kind];
  for (const report of (await isKnown(kind)) ? known : [first]) await send(report, kind, chosen, pageName);
}
