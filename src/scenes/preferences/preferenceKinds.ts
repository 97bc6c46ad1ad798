import type { RouteName } from '@/constants/routeNames';
import type { CastOption, CrewOption, GenreOption, LanguageOption, ProviderOption } from '@/store/types';

/** The type of each picker's options. The stores and the device use the same keys. */
export type OptionTypes = {
  languages: LanguageOption;
  ottProviders: ProviderOption;
  onboardGenres: GenreOption;
  onboardCasts: CastOption;
  onboardCrews: CrewOption;
};
export type PreferenceKind = keyof OptionTypes;
export type PeopleKind = 'onboardCasts' | 'onboardCrews';

export const isPeopleKind = (kind: PreferenceKind): kind is PeopleKind =>
  kind === 'onboardCasts' || kind === 'onboardCrews';

export const PREFERENCE_KINDS = {
  languages: {
    /** The picker's route name when it opens from the settings. Under any other name, it's a step of onboarding. */
    settingsPage: 'MyLanguages',
    selectedField: 'selectedLanguages',
    idField: 'strimzo_id',
    updateAction: 'UPDATE_SELECTED_LANGUAGES',
    errorKey: 'languageserror',
  },
  ottProviders: {
    settingsPage: 'MyProviders',
    selectedField: 'selectedProviders',
    idField: 'strimzo_id',
    updateAction: 'UPDATE_SELECTED_PROVIDERS',
    errorKey: 'providerserror',
  },
  onboardGenres: {
    settingsPage: 'MyGenres',
    selectedField: 'selectedGenres',
    idField: '_id',
    updateAction: 'UPDATE_SELECTED_GENRES',
    errorKey: 'genreserror',
  },
  onboardCasts: {
    settingsPage: 'MyCasts',
    selectedField: 'selectedCasts',
    idField: 'name',
    updateAction: 'UPDATE_SELECTED_CASTS',
    errorKey: 'castserror',
  },
  onboardCrews: {
    settingsPage: 'MyCrews',
    selectedField: 'selectedCrews',
    idField: '_id',
    updateAction: 'UPDATE_SELECTED_CREWS',
    errorKey: 'crewserror',
  },
} as const satisfies { [Kind in PreferenceKind]: KindDefinition<OptionTypes[Kind]> };

type KindDefinition<Option> = {
  settingsPage: RouteName;
  selectedField: string;
  idField: keyof Option;
  updateAction: string;
  errorKey: string;
};
