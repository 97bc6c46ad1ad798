import { signedInUserId } from '@/account/currentUser';
import { preferenceDetails } from '@/analytics/analyticsParams';
import { sendEngineEvent } from '@/analytics/sendEngineEvent';
import { contextStore } from '@/context-store/contextStore';
import { storage } from '@/platform/storage';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { KINDS, type Options, type PreferenceKind } from './preferenceKinds';

type Detail = keyof ReturnType<typeof allDetails>;
type Report = { event: string; event_location: string; details: readonly Detail[] };

const TASTE = ['preferred_providers', 'preferred_languages', 'preferred_genres'] as const;
const PEOPLE = ['favourite_casts', 'favourite_crews'] as const;
const PLACE = ['page_name', 'event_location'] as const;
const PLACE_OF_TITLE = ['page_name', 'content_type', 'event_location'] as const;

const SERVICES = [...TASTE, 'formatted_id', ...PEOPLE, 'name', ...PLACE_OF_TITLE] as const;
const GENRES = ['preferred_languages', 'preferred_genres', ...PLACE] as const;
const ACTORS = [...TASTE, ...PEOPLE, 'pageName', ...PLACE] as const;

/**
 * What the recommendation engine hears of a choice, in the order and with the details that it knows: from people whose
 * taste has been asked before, and from people who are asked for the first time.
 */
const REPORTS: Record<PreferenceKind, { known: Report[]; first: Report }> = {
  languages: {
    known: [
      {
        event: 'preferred_languages',
        event_location: 'settings_selected_languages',
        details: [...TASTE, ...PEOPLE, ...PLACE_OF_TITLE],
      },
    ],
    first: {
      event: 'onboarding_preferred_languages',
      event_location: 'onboarding_selected_languages',
      details: [...TASTE, 'name', 'formatted_id', ...PEOPLE, ...PLACE_OF_TITLE],
    },
  },
  ottProviders: {
    known: ['preferred_ottproviders', 'preferred_providers'].map((event) => ({
      event,
      event_location: 'settings_selected_providers',
      details: SERVICES,
    })),
    first: {
      event: 'onboarding_selected_providers',
      event_location: 'onboarding_selected_providers',
      details: SERVICES,
    },
  },
  onboardGenres: {
    known: [{ event: 'preferred_genres', event_location: 'settings_selected_generes', details: GENRES }],
    first: {
      event: 'onboarding_preferred_genres',
      event_location: 'onboarding_selected_genres',
      details: GENRES,
    },
  },
  onboardCasts: {
    known: [
      {
        event: 'favourite_casts',
        event_location: 'settings_selected_cast',
        details: [
          ...[...TASTE, 'formatted_id' as const, ...PEOPLE],
          ...(['pageName', 'title_type', 'name', ...PLACE_OF_TITLE] as const),
        ],
      },
      { event: 'preferred_cast', event_location: 'settings_selected_cast', details: ACTORS },
    ],
    first: {
      event: 'onboarding_preferred_cast',
      event_location: 'onboarding_selected_cast',
      details: ACTORS,
    },
  },
  onboardCrews: {
    known: [
      {
        event: 'favourite_crews',
        event_location: 'settings_selected_crew',
        details: [...TASTE, 'formatted_id', ...PEOPLE, 'title_type', 'name', ...PLACE_OF_TITLE],
      },
      {
        event: 'preferred_crew',
        event_location: 'settings_selected_crew',
        details: [...TASTE, ...PEOPLE, ...PLACE],
      },
    ],
    first: {
      event: 'onboarding_preferred_crew',
      event_location: 'onboarding_selected_crew',
      details: [...TASTE, 'formatted_id', ...PEOPLE, ...PLACE],
    },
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

/** Whether somebody's taste has been asked before. Of services only the server's word counts. */
async function isKnown(kind: PreferenceKind): Promise<boolean> {
  if (contextStore.getState().userOnboarded) return true;
  return kind !== 'ottProviders' && !!(await storage.get('isOnboarded').catch(() => ''));
}

export const reportFirstChoice = <Kind extends PreferenceKind>(
  kind: Kind,
  chosen: Options[Kind][],
  pageName: string,
) => send(REPORTS[kind].first, kind, chosen, pageName);

/** Tells of a choice, one event after the other. An empty one is not worth telling. */
export async function reportChoice<Kind extends PreferenceKind>(
  kind: Kind,
  chosen: Options[Kind][],
  pageName: string,
): Promise<void> {
  if (!chosen.length) return;
  const { known, first } = REPORTS[kind];
  for (const report of (await isKnown(kind)) ? known : [first]) await send(report, kind, chosen, pageName);
}
