import { isSignedIn } from '@/account/currentUser';
import { filterPage } from '@/components/filter/filterPages';
import { SCREENS } from '@/constants/screens';
import { REFINE_DETAILS_SCREENS as TYPES } from '@/constants/sortAndRefine';
import type { dispatchBoth } from '@/context-store/dispatchBoth';
import { getTickedField } from '@/store/shared/filterKinds';
import type {
  GenreOption,
  LanguageOption,
  OnboardingRefineState,
  PendingChoices,
  ProviderOption,
  RefineType,
} from '@/store/types';
import type { IMAGES } from '@/theme/images';
import { getLogoUrl } from '@/utils/pictures';

/** The services from the last request, and those that For You's recommendations are based on. */
type KnownServices = {
  data: ProviderOption[];
  onBoardingType?: string;
  providerFromRecommendation?: string[];
};
type State = OnboardingRefineState;

export type Choice = {
  key: string;
  title?: string;
  subTitle?: string;
  /** The language's letter, shown in a circle. */
  letter?: string | null;
  logo?: string;
  isChosen: boolean;
  /** Dispatched to both stores when the option is tapped. */
  item: object;
};

type RefineTypeRow = {
  icon: keyof typeof IMAGES;
  activeIcon: keyof typeof IMAGES;
  /** The action to dispatch when an option is tapped. */
  tapEvent: Parameters<typeof dispatchBoth>[0];
  /** Returns all options. */
  all(state: State, services: KnownServices): object[];
  /** Returns the options that a page offers, if that isn't all of them. */
  offered?(state: State, services: KnownServices, pageName: string): object[];
  /** The field that identifies an option. */
  id: 'id' | '_id' | 'strimzo_id';
  look(option: never): Pick<Choice, 'title' | 'subTitle' | 'letter' | 'logo'>;
  /** The type's name in screen views. */
  screenViewName?: string;
};

type Preference<Option> = {
  type?: string;
  ids?: string[];
  field: keyof Option;
  pageName: string;
  /** The options in force, which may include some that the server doesn't know of. */
  applied?: Option[];
};

/**
 * For You offers what its recommendations are based on, in that order, then other options in force. Without such data,
 * it offers everything.
 */
function getOfferedOptions<Option>(
  all: Option[],
  { type, ids = [], field, pageName, applied = [] }: Preference<Option>,
): Option[] {
  if (type === 'onboarding' || pageName !== SCREENS.FOR_YOU) return all;
  const chosen = ids.flatMap((id) => all.filter((option) => option[field] === id));
  const isLeft = (option: Option) =>
    !chosen.includes(option) && applied.some((other) => other[field] === option[field]);
  return chosen.length ? [...chosen, ...all.filter(isLeft)] : all;
}

const titleOnly = ({ title }: { title: string }) => ({ title });

/** What lists can be filtered by. */
export const REFINE_TYPES: Record<string, RefineTypeRow | undefined> = {
  [TYPES.STREAMING_SERVICES]: {
    icon: 'streamingSearvice',
    activeIcon: 'streamingSearvice_active',
    tapEvent: 'FILTER_STREAMING_SERVICES',
    id: 'strimzo_id',
    all: (_state, { data }) => data,
    offered: ({ refine }, { data, onBoardingType: type, providerFromRecommendation: ids }, pageName) =>
      getOfferedOptions(data, {
        type,
        ids,
        field: '_id',
        pageName,
        applied: refine.forYou.filter.streamingServices,
      }),
    look: (service: ProviderOption) => ({ title: service.provider, logo: getLogoUrl(service) }),
    screenViewName: 'streamingservices',
  },
  [TYPES.LANGUAGES]: {
    icon: 'languages',
    activeIcon: 'languages_active',
    tapEvent: 'FILTER_LANGUGAGES',
    id: 'strimzo_id',
    all: ({ languages }) => languages.data,
    offered: ({ languages, refine }, _services, pageName) =>
      getOfferedOptions(languages.data, {
        // For guests, the server's data is about the phone, and says nothing about the user's taste.
        type: isSignedIn() ? languages.onBoardingType : 'onboarding',
        ids: languages.languagesFromRecommendation,
        field: 'language',
        pageName,
        applied: [...languages.selectedLanguages, ...(refine.forYou.filter.filteredLanguages ?? [])],
      }),
    look: ({ language, icon }: LanguageOption) => ({ title: language, letter: icon }),
    screenViewName: 'languages',
  },
  [TYPES.GENRE]: {
    icon: 'genres',
    activeIcon: 'genres_active',
    tapEvent: 'FILTER_GENRES',
    id: '_id',
    all: ({ onboardGenres }) => onboardGenres.data,
    offered: ({ onboardGenres, refine }, _services, pageName) =>
      getOfferedOptions(onboardGenres.data, {
        type: onboardGenres.onBoardingType,
        ids: onboardGenres.genresFromRecommendation,
        field: '_id',
        pageName,
        applied: refine.forYou.filter.filteredGenres,
      }),
    look: ({ name }: GenreOption) => ({ title: name }),
    screenViewName: 'genres',
  },
  [TYPES.FREE_OR_PAID]: {
    icon: 'freepaid',
    activeIcon: 'freepaid_active',
    tapEvent: 'FILTER_BY_FREE_OR_PAID',
    id: 'id',
    all: ({ refine }) => refine.refinefreeOrPaidData,
    offered: ({ refine }) =>
      refine.refinefreeOrPaidData.filter(({ title }) => title !== 'Ads' && title !== 'Sale'),
    look: titleOnly,
    screenViewName: 'Free/Paid',
  },
  [TYPES.QUALITY]: {
    icon: 'quality',
    activeIcon: 'quality_active',
    tapEvent: 'FILTER_QUALITY',
    id: 'id',
    all: ({ refine }) => refine.qualityList,
    look: titleOnly,
    screenViewName: 'Quality',
  },
  [TYPES.RUNTIME_MINUTES]: {
    icon: 'runtimeMinutes',
    activeIcon: 'runtimeMinutes_active',
    tapEvent: 'FILTER_RUNTIME_MINUTES',
    id: 'id',
    all: ({ refine }) => refine.runTimeMinutesList,
    look: titleOnly,
  },
  [TYPES.CONTENT_RATINGS]: {
    icon: 'contentrating',
    activeIcon: 'contentrating_active',
    tapEvent: 'FILTER_CONTENT_RATINGS',
    id: 'id',
    all: ({ refine }) => refine.certificationList,
    look: ({ audience, certification }: State['refine']['certificationList'][number]) => ({
      title: audience,
      subTitle: certification,
    }),
  },
};

/** Returns the type that a page opens with: the last one chosen on any page, if this page offers it. */
export const getInitialType = (pageName: string, lastType: RefineType): RefineType =>
  filterPage(pageName).types.includes(lastType) ? lastType : TYPES.STREAMING_SERVICES;

const getSelectedOptions = (page: PendingChoices, pane: RefineType): object[] => {
  const choice = page[getTickedField(pane)];
  return Array.isArray(choice) ? choice : [choice as object];
};

/** Returns the options of a pane, as the page offers them. */
export function getChoices(
  typeName: RefineType,
  pageName: string,
  page: PendingChoices,
  state: State,
  services: KnownServices,
): Choice[] {
  const type = REFINE_TYPES[typeName]!;
  const idOf = (option: object) => (option as Record<string, unknown> | undefined)?.[type.id];
  const chosen = new Set(getSelectedOptions(page, typeName).map(idOf));
  const options = type.offered?.(state, services, pageName) ?? type.all(state, services);
  return options.map((item) => ({
    key: String(idOf(item)),
    ...type.look(item as never),
    isChosen: chosen.has(idOf(item)),
    item,
  }));
}

export function areAllSelected(
  typeName: RefineType,
  page: PendingChoices,
  state: State,
  services: KnownServices,
): boolean {
  const type = REFINE_TYPES[typeName]!;
  const { length } = type.all(state, services);
  return length > 0 && getSelectedOptions(page, typeName).length === length;
}
