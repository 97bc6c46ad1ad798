import { memo, useEffect, useReducer, type ComponentType } from 'react';
import { useSignedInUserId } from '@/account/currentUser';
import { ErrorBoundary } from '@/components/page/error/ErrorBoundary';
import { StreamingServicesWidget } from '@/components/service/StreamingServicesWidget';
import { HOME_SCREEN_SECTIONS, HOME_WIDGET_TEMPLATES as TEMPLATES } from '@/constants/homeWidgets';
import { HomeAd } from './ads/HomeAd';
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
  /** Metro loads a module when code first uses it. This function delays that until such a widget renders. */
  getComponent: () => ComponentType<never>;
  /** Overrides the section that the server sent. */
  section?: string;
  extraProps?: Record<string, unknown>;
};

/** Rows with recommendations for the user, keyed by section. They keep their titles in component state. */
const PERSONAL_ROWS: Record<string, ComponentType<HomeWidgetProps>> = {
  [HOME_SCREEN_SECTIONS.FOR_YOU]: ForYouRow,
  [HOME_SCREEN_SECTIONS.POST_ONBOARD_FOR_YOU]: PostOnboardingForYouRow,
};

/**
 * Remounts the row when the user signs out, to remove their titles and ignore pending responses. After a sign-in, the
 * guest's titles stay until new ones arrive.
 */
function PersonalRow(row: HomeWidgetProps) {
  const userId = useSignedInUserId();
  const [remountCount, remount] = useReducer((count: number) => count + 1, 0);
  // As the effect's cleanup, `remount` runs when this user signs out.
  useEffect(() => (userId ? remount : undefined), [userId]);
  const Row = PERSONAL_ROWS[row.section];
  return <Row key={remountCount} {...row} />;
}

/**
 * A row of titles, from the recommendation engine or from the editors. The editors' rows aren't personal, so they stay
 * in the store and on the device after a sign-out.
 */
const HomeRowChooser = (row: HomeWidgetProps) =>
  Object.hasOwn(PERSONAL_ROWS, row.section) ? <PersonalRow {...row} /> : <HomeSectionRow {...row} />;

const titleRow: WidgetKind = { getComponent: () => HomeRowChooser };
/** Quizzes and podcasts are treated as news. */
const newsWidget: WidgetKind = {
  getComponent: () => EditorialWidget,
  extraProps: { contentType: 'news', source: 'News' },
};

/** Keyed by template. All other templates are rows of titles, except for ads, which `Widget` handles first. */
const WIDGET_KINDS: Record<string, WidgetKind | 'hidden'> = {
  [TEMPLATES.HOMESCREEN_FEATURED_WIDGET]: {
    getComponent: () => FeaturedCarousel,
  },
  [TEMPLATES.HOMESCREEN_SUBSCRIPTION_PLANS_WIDGET]: {
    getComponent: () => SubscriptionPlansWidget,
  },
  // Despite its name, this template lists the services in our plans. The server calls it "providers".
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
    getComponent: () => EditorialWidget,
    section: HOME_SCREEN_SECTIONS.INTERVIEWS,
    extraProps: { contentType: 'interview', source: 'Interviews', is_language_specific: false },
  },
  [TEMPLATES.LISTICLES_WIDGET]: {
    getComponent: () => EditorialWidget,
    section: HOME_SCREEN_SECTIONS.LISTICLES,
    extraProps: { contentType: 'listicles', source: 'Listicles', is_language_specific: false },
  },
  [TEMPLATES.SIGN_UP_WIDGET]: { getComponent: () => SignUpWidget },
  [TEMPLATES.PLUS_STREAMING_SERVICES]: {
    getComponent: () => StreamingServicesWidget,
    extraProps: { source: 'homePage' },
  },
  [TEMPLATES.FEATURED_CARD_CAROUSEL]: 'hidden',
  [TEMPLATES.PHOTOGALLERY_WIDGET]: 'hidden',
};

type HomeEntryProps = Partial<HomeWidgetProps> & {
  template?: string;
  content_type?: string;
  adCode?: string;
  adSize?: string;
  isPremiumUser?: boolean;
};

/** Renders an entry of the server's widget list. If that throws, hides the widget and removes its saved content. */
export const HomeWidget = memo(function HomeWidget(entry: HomeEntryProps) {
  return (
    // The key remounts the widget if a new list has a different one at this position, so that it loads its own content.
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
    return <HomeAd {...{ content_type, adCode, adSize, isPremiumUser }} />;

  const kind = (Object.hasOwn(WIDGET_KINDS, template) && WIDGET_KINDS[template]) || titleRow;
  if (kind === 'hidden') return null;
  const Component = kind.getComponent() as ComponentType<HomeWidgetProps>;
  return (
    <Component
      title={title}
      section={kind.section ?? section}
      is_language_specific={is_language_specific}
      {...kind.extraProps}
    />
  );
}
