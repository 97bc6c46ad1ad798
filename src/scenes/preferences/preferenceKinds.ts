import type { RouteName } from '@/constants/routeNames';
import type { CastOption, CrewOption, GenreOption, LanguageOption, ProviderOption } from '@/store/types';

/** The options of each picker. The stores and the device use the same names. */
export type Options = {
  languages: LanguageOption;
  ottProviders: ProviderOption;
  onboardGenres: GenreOption;
  onboardCasts: CastOption;
  onboardCrews: CrewOption;
};
export type PreferenceKind = keyof Options;
export type PeopleKind = 'onboardCasts' | 'onboardCrews';

export const isPeople = (kind: PreferenceKind): kind is PeopleKind =>
  kind === 'onboardCasts' || kind === 'onboardCrews';

export const KINDS = {
  languages: {
    /** Under this route name, the picker is a page of the settings. Otherwise, it is a step of the onboarding. */
    settingsPage: 'MyLanguages',
    chosen: 'selectedLanguages',
    /** The field that identifies an option. */
    identity: 'strimzo_id',
    update: 'UPDATE_SELECTED_LANGUAGES',
    errorKey: 'languageserror',
  },
  ottProviders: {
    settingsPage: 'MyProviders',
    chosen: 'selectedProviders',
    identity: 'strimzo_id',
    update: 'UPDATE_SELECTED_PROVIDERS',
    errorKey: 'providerserror',
  },
  onboardGenres: {
    settingsPage: 'MyGenres',
    chosen: 'selectedGenres',
    identity: '_id',
    update: 'UPDATE_SELECTED_GENRES',
    errorKey: 'genreserror',
  },
  onboardCasts: {
    settingsPage: 'MyCasts',
    chosen: 'selectedCasts',
    identity: 'name',
    update: 'UPDATE_SELECTED_CASTS',
    errorKey: 'castserror',
  },
  onboardCrews: {
    settingsPage: 'MyCrews',
    chosen: 'selectedCrews',
    identity: '_id',
    update: 'UPDATE_SELECTED_CREWS',
    errorKey: 'crewserror',
  },
} as const satisfies { [Kind in PreferenceKind]: KindRow<Options[Kind]> };

type KindRow<Option> = {
  settingsPage: RouteName;
  chosen: string;
  identity: keyof Option;
  update: string;
  errorKey: string;
};
