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
import { forgetSection } from './titles/sectionTitles';

type WidgetKind = {
  /** Its module loads when the first one is drawn. */
  getComponent: () => ComponentType<never>;
  /** Replaces the section of the entry. */
  section?: string;
  look?: Record<string, unknown>;
};

/** The rows about one person, by their sections. They keep their titles to themselves. */
const OWN_ROWS: Record<string, ComponentType<HomeWidgetProps>> = {
  [HOME_SCREEN_SECTIONS.FOR_YOU]: ForYouRow,
  [HOME_SCREEN_SECTIONS.POST_ONBOARD_FOR_YOU]: PostOnboardingForYouRow,
};

/** With somebody who signs out go their titles, and those on their way. A guest who signs in keeps theirs until others come. */
function OwnRow(row: HomeWidgetProps) {
  const person = useSignedInUserId();
  const [turn, beginAnew] = useReducer((turn: number) => turn + 1, 0);
  useEffect(() => (person ? beginAnew : undefined), [person]);
  const Row = OWN_ROWS[row.section];
  return <Row key={turn} {...row} />;
}

/**
 * A row of titles, from the recommendation engine or from the editors. Those of the editors are for everybody: the store and
 * the device keep them when somebody signs out.
 */
const HomeRowChooser = (row: HomeWidgetProps) =>
  Object.hasOwn(OWN_ROWS, row.section) ? <OwnRow {...row} /> : <HomeSectionRow {...row} />;

const titleRow: WidgetKind = { getComponent: () => HomeRowChooser };
const editorialWidget = () => EditorialWidget;
/** Quizzes and podcasts are kept as news. */
const newsWidget: WidgetKind = {
  getComponent: editorialWidget,
  look: { contentType: 'news', source: 'News' },
};

/** The widget of each template. Every other template is a row of titles. */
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
    look: { contentType: 'interview', source: 'Interviews', is_language_specific: false },
  },
  [TEMPLATES.LISTICLES_WIDGET]: {
    getComponent: editorialWidget,
    section: HOME_SCREEN_SECTIONS.LISTICLES,
    look: { contentType: 'listicles', source: 'Listicles', is_language_specific: false },
  },
  [TEMPLATES.SIGN_UP_WIDGET]: { getComponent: () => SignUpWidget },
  [TEMPLATES.PLUS_STREAMING_SERVICES]: {
    getComponent: () => StreamingServicesWidget,
    look: { source: 'homePage' },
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

/** Draws one entry of the server's widget list. One that fails leaves Home, and its kept copy leaves the device. */
export const HomeWidget = memo(function HomeWidget(entry: HomeEntryProps) {
  return (
    // What takes the place of another widget in a new list is no longer that one, and asks for its own content.
    <ErrorBoundary
      key={`${entry.template} ${entry.section}`}
      onFail={() => forgetSection(entry.section ?? '')}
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
      {...widget.look}
    />
  );
}
