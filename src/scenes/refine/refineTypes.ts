import { isSignedIn } from '@/account/currentUser';
import { getFilterConfig } from '@/components/filter/filterConfig';
import { SCREENS } from '@/constants/screens';
import { REFINE_DETAILS_SCREENS as TYPES } from '@/constants/sortAndRefine';
import type { dispatchBoth } from '@/context-store/dispatchBoth';
import { getPendingField } from '@/store/shared/filterKinds';
import { getFilterState } from '@/store/shared/refinePages';
import type {
  GenreOption,
  LanguageOption,
  OnboardingRefineState,
  ProviderOption,
  RefineType,
} from '@/store/types';
import type { IMAGES } from '@/theme/images';
import { getLogoUrl } from '@/utils/imageUrls';

/** The available services, and the IDs of those that For You's recommendations are based on. */
type AvailableServices = {
  data: ProviderOption[];
  onBoardingType?: string;
  providerFromRecommendation?: string[];
};
type State = OnboardingRefineState;

export type RefineOption = {
  key: string;
  title?: string;
  subTitle?: string;
  /** The language's letter, shown in a circle. */
  letter?: string | null;
  logo?: string;
  isSelected: boolean;
  /** Dispatched to both stores when the option is tapped. */
  item: object;
};

type RefineTypeDefinition = {
  icon: keyof typeof IMAGES;
  activeIcon: keyof typeof IMAGES;
  tapAction: Parameters<typeof dispatchBoth>[0];
  /** Returns everything that "Select All" selects, including options that the page doesn't offer. */
  getAllOptions(state: State, services: AvailableServices): object[];
  /** Returns the options that a page offers. Without this function, it offers all of them. */
  getPageOptions?(state: State, services: AvailableServices, pageName: string): object[];
  idField: 'id' | '_id' | 'strimzo_id';
  describe(option: never): Pick<RefineOption, 'title' | 'subTitle' | 'letter' | 'logo'>;
  screenViewName?: string;
};

type ForYouLimits<Option> = {
  /** "onboarding" while recommendations aren't based on particular options. */
  onBoardingType?: string;
  /** The options that the recommendations are based on, identified by the value of their `field`. */
  recommendedValues?: string[];
  field: keyof Option;
  pageName: string;
  /** Options that are already chosen. They are offered even if no recommendation is based on them. */
  chosen?: Option[];
};

/**
 * Returns all options, except on For You if the recommendations are based on some of them. It then only returns those,
 * followed by any others that are already chosen.
 */
function limitOptionsOnForYou<Option>(
  all: Option[],
  { onBoardingType, recommendedValues = [], field, pageName, chosen = [] }: ForYouLimits<Option>,
): Option[] {
  if (onBoardingType === 'onboarding' || pageName !== SCREENS.FOR_YOU) return all;
  const recommended = recommendedValues.flatMap((value) => all.filter((option) => option[field] === value));
  const isChosenButNotRecommended = (option: Option) =>
    !recommended.includes(option) && chosen.some((chosenOption) => chosenOption[field] === option[field]);
  return recommended.length ? [...recommended, ...all.filter(isChosenButNotRecommended)] : all;
}

const describeByTitle = ({ title }: { title: string }) => ({ title });

/** The filter types, keyed by their titles on the page. */
export const REFINE_TYPES: Record<string, RefineTypeDefinition | undefined> = {
  [TYPES.STREAMING_SERVICES]: {
    icon: 'streamingSearvice',
    activeIcon: 'streamingSearvice_active',
    tapAction: 'FILTER_STREAMING_SERVICES',
    idField: 'strimzo_id',
    getAllOptions: (_state, { data }) => data,
    getPageOptions: (
      { refine },
      { data, onBoardingType, providerFromRecommendation: recommendedValues },
      pageName,
    ) =>
      limitOptionsOnForYou(data, {
        onBoardingType,
        recommendedValues,
        field: '_id',
        pageName,
        chosen: refine.forYou.filter.streamingServices,
      }),
    describe: (service: ProviderOption) => ({ title: service.provider, logo: getLogoUrl(service) }),
    screenViewName: 'streamingservices',
  },
  [TYPES.LANGUAGES]: {
    icon: 'languages',
    activeIcon: 'languages_active',
    tapAction: 'FILTER_LANGUGAGES',
    idField: 'strimzo_id',
    getAllOptions: ({ languages }) => languages.data,
    getPageOptions: ({ languages, refine }, _services, pageName) =>
      limitOptionsOnForYou(languages.data, {
        // For guests, offer all languages, because the server's data is about the phone, not about the user's taste.
        onBoardingType: isSignedIn() ? languages.onBoardingType : 'onboarding',
        recommendedValues: languages.languagesFromRecommendation,
        field: 'language',
        pageName,
        chosen: [...languages.selectedLanguages, ...(refine.forYou.filter.filteredLanguages ?? [])],
      }),
    describe: ({ language, icon }: LanguageOption) => ({ title: language, letter: icon }),
    screenViewName: 'languages',
  },
  [TYPES.GENRE]: {
    icon: 'genres',
    activeIcon: 'genres_active',
    tapAction: 'FILTER_GENRES',
    idField: '_id',
    getAllOptions: ({ onboardGenres }) => onboardGenres.data,
    getPageOptions: ({ onboardGenres, refine }, _services, pageName) =>
      limitOptionsOnForYou(onboardGenres.data, {
        onBoardingType: onboardGenres.onBoardingType,
        recommendedValues: onboardGenres.genresFromRecommendation,
        field: '_id',
        pageName,
        chosen: refine.forYou.filter.filteredGenres,
      }),
    describe: ({ name }: GenreOption) => ({ title: name }),
    screenViewName: 'genres',
  },
  [TYPES.FREE_OR_PAID]: {
    icon: 'freepaid',
    activeIcon: 'freepaid_active',
    tapAction: 'FILTER_BY_FREE_OR_PAID',
    idField: 'id',
    getAllOptions: ({ refine }) => refine.refinefreeOrPaidData,
    // "Ads" and "Sale" only exist in test builds, and are never offered.
    getPageOptions: ({ refine }) =>
      refine.refinefreeOrPaidData.filter(({ title }) => title !== 'Ads' && title !== 'Sale'),
    describe: describeByTitle,
    screenViewName: 'Free/Paid',
  },
  [TYPES.QUALITY]: {
    icon: 'quality',
    activeIcon: 'quality_active',
    tapAction: 'FILTER_QUALITY',
    idField: 'id',
    getAllOptions: ({ refine }) => refine.qualityList,
    describe: describeByTitle,
    screenViewName: 'Quality',
  },
  [TYPES.RUNTIME_MINUTES]: {
    icon: 'runtimeMinutes',
    activeIcon: 'runtimeMinutes_active',
    tapAction: 'FILTER_RUNTIME_MINUTES',
    idField: 'id',
    getAllOptions: ({ refine }) => refine.runTimeMinutesList,
    describe: describeByTitle,
  },
  [TYPES.CONTENT_RATINGS]: {
    icon: 'contentrating',
    activeIcon: 'contentrating_active',
    tapAction: 'FILTER_CONTENT_RATINGS',
    idField: 'id',
    getAllOptions: ({ refine }) => refine.certificationList,
    describe: ({ audience, certification }: State['refine']['certificationList'][number]) => ({
      title: audience,
      subTitle: certification,
    }),
  },
};

/** Returns the type to show: the last one selected on any page or, if this page doesn't offer it, the services. */
export const getVisibleType = (pageName: string, lastType: RefineType): RefineType =>
  getFilterConfig(pageName).refineTypes.includes(lastType) ? lastType : TYPES.STREAMING_SERVICES;

const getSelectedOptions = (typeName: RefineType, pageName: string, state: State): object[] => {
  const choice = getFilterState(state, pageName)[getPendingField(typeName)];
  return Array.isArray(choice) ? choice : [choice as object];
};

export function getRefineOptions(
  typeName: RefineType,
  pageName: string,
  state: State,
  services: AvailableServices,
): RefineOption[] {
  const type = REFINE_TYPES[typeName]!;
  const getId = (option: object) => (option as Record<string, unknown> | undefined)?.[type.idField];
  const selectedIds = new Set(getSelectedOptions(typeName, pageName, state).map(getId));
  const options = type.getPageOptions?.(state, services, pageName) ?? type.getAllOptions(state, services);
  return options.map((item) => ({
    key: String(getId(item)),
    ...type.describe(item as never),
    isSelected: selectedIds.has(getId(item)),
    item,
  }));
}

export function areAllSelected(
  typeName: RefineType,
  pageName: string,
  state: State,
  services: AvailableServices,
): boolean {
  const type = REFINE_TYPES[typeName]!;
  const { length } = type.getAllOptions(state, services);
  return length > 0 && getSelectedOptions(typeName, pageName, state).length === length;
}
