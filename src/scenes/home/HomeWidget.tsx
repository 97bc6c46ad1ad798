import { memo, useEffect, useReducer, type ComponentType } from 'react';
import { useSignedInUserId } from '@/account/currentUser';
import { ErrorBoundary } from '@/components/page/error/ErrorBoundary';
import { StreamingServicesWidget } from '@/components/service/StreamingServicesWidget';
import { HOME_SCREEN_SECTIONS, HOME_WIDGET_TEMPLATES as TEMPLATES } from '@/constants/homeWidgets';
import { AdsEntry } from './ads/AdsEntry';
import { FeaturedCarousel } from './carousel/FeaturedCarousel';
import { EditorialWidget } from './editorial/EditorialWidget';
import { ReviewsWidget } from './editorial/ReviewsWidget';
import type { HomeWidgetProps } from './homeWidgetProps';
import { PartnerProvidersWidget } from './plans/PartnerProvidersWidget';
import { SignUpWidget } from './plans/SignUpWidget';
import { SubscriptionPlansWidget } from './plans/SubscriptionPlansWidget';
import { ForYouRow } from './titles/ForYouRow';
import { HomeSectionRow } from './titles/HomeSectionRow';
import { PostOnboardingForYouRow } from './titles/PostOnboardingForYouRow';
import { removeSection } from './titles/sectionTitles';

type WidgetKind = {
  /** A function, so that the module only loads when the first such widget renders. */
  getComponent: () => ComponentType<never>;
  /** Replaces the section of the entry. */
  section?: string;
  extraProps?: Record<string, unknown>;
};

/** Keyed by section. Personal rows, which keep their titles in component state. */
const PERSONAL_ROWS: Record<string, ComponentType<HomeWidgetProps>> = {
  [HOME_SCREEN_SECTIONS.FOR_YOU]: ForYouRow,
  [HOME_SCREEN_SECTIONS.POST_ONBOARD_FOR_YOU]: PostOnboardingForYouRow,
};

/**
 * Signing out remounts the row, which drops the user's titles, even those in flight. After a sign-in, the guest's
 * titles stay until others arrive.
 */
function PersonalRow(row: HomeWidgetProps) {
  const person = useSignedInUserId();
  const [turn, beginAnew] = useReducer((turn: number) => turn + 1, 0);
  useEffect(() => (person ? beginAnew : undefined), [person]);
  const Row = PERSONAL_ROWS[row.section];
  return <Row key={turn} {...row} />;
}

/**
 * A row of titles, from the recommendation engine or from the editors. The editors' rows aren't personal, so they stay
 * in the store and on the device after a sign-out.
 */
const HomeRowChooser = (row: HomeWidgetProps) =>
  Object.hasOwn(PERSONAL_ROWS, row.section) ? <PersonalRow {...row} /> : <HomeSectionRow {...row} />;

const titleRow: WidgetKind = { getComponent: () => HomeRowChooser };
const editorialWidget = () => EditorialWidget;
/** Quizzes and podcasts are treated as news. */
const newsWidget: WidgetKind = {
  getComponent: editorialWidget,
  extraProps: { contentType: 'news', source: 'News' },
};

/** Keyed by template. Every other template is a row of titles. */
const WIDGETS: Record<string, WidgetKind | 'nothing'> = {
  [TEMPLATES.HOMESCREEN_FEATURED_WIDGET]: {
    getComponent: () => FeaturedCarousel,
  },
  [TEMPLATES.HOMESCREEN_SUBSCRIPTION_PLANS_WIDGET]: {
    getComponent: () => SubscriptionPlansWidget,
  },
  [TEMPLATES.SUBSCRIPTION_PLANS_WIDGET]: {
    getComponent: () => PartnerProvidersWidget,
  },
  [TEMPLATES.REVIEWS_WIDGET]: {
    getComponent: () => ReviewsWidget,
    section: HOME_SCREEN_SECTIONS.REVIEWS,
  },
  [TEMPLATES.NEWS_WIDGET]: { ...newsWidget, section: HOME_SCREEN_SECTIONS.NEWS },
  [TEMPLATES.QUIZ_WIDGET]: newsWidget,
  [TEMPLATES.PODCAST_WIDGET]: newsWidget,
  [TEMPLATES.INTERVIEWS_WIDGET]: {
    getComponent: editorialWidget,
    section: HOME_SCREEN_SECTIONS.INTERVIEWS,
    extraProps: { contentType: 'interview', source: 'Interviews', is_language_specific: false },
  },
  [TEMPLATES.LISTICLES_WIDGET]: {
    getComponent: editorialWidget,
    section: HOME_SCREEN_SECTIONS.LISTICLES,
    extraProps: { contentType: 'listicles', source: 'Listicles', is_language_specific: false },
  },
  [TEMPLATES.SIGN_UP_WIDGET]: { getComponent: () => SignUpWidget },
  [TEMPLATES.PLUS_STREAMING_SERVICES]: {
    getComponent: () => StreamingServicesWidget,
    extraProps: { source: 'homePage' },
  },
  [TEMPLATES.FEATURED_CARD_CAROUSEL]: 'nothing',
  [TEMPLATES.PHOTOGALLERY_WIDGET]: 'nothing',
};

type HomeEntryProps = Partial<HomeWidgetProps> & {
  template?: string;
  content_type?: string;
  adCode?: string;
  adSize?: string;
  isPremiumUser?: boolean;
};

/** Renders an entry of the server's widget list. If it throws, it is removed, and so is its stored content. */
export const HomeWidget = memo(function HomeWidget(entry: HomeEntryProps) {
  return (
    // In a new list, a different widget at the same position must remount, to load its own content.
    <ErrorBoundary
      key={`${entry.template} ${entry.section}`}
      onFail={() => removeSection(entry.section ?? '')}
    >
      <Widget {...entry} />
    </ErrorBoundary>
  );
});

function Widget({
  template = '',
  title = '',
  section = '',
  is_language_specific = false,
  content_type = '',
  adCode = '',
  adSize = '',
  isPremiumUser = false,
}: HomeEntryProps) {
  if (template === TEMPLATES.ADS_WIDGET)
    return <AdsEntry {...{ content_type, adCode, adSize, isPremiumUser }} />;

  const widget = (Object.hasOwn(WIDGETS, template) && WIDGETS[template]) || titleRow;
  if (widget === 'nothing') return null;
  const Component = widget.getComponent() as ComponentType<HomeWidgetProps>;
  return (
    <Component
      title={title}
      section={widget.section ?? section}
      is_language_specific={is_language_specific}
      {...widget.extraProps}
    />
  );
}
