import { HOME_SCREEN_SECTIONS } from '@/constants/homeWidgets';
import { ForYouRow } from './ForYouRow';
import { HomeSectionRow } from './HomeSectionRow';
import type { HomeWidgetProps } from '@/scenes/home/homeWidgetProps';
import { PostOnboardingForYouRow } from './PostOnboardingForYouRow';

/** A row of titles, from the recommendation engine or from the editors. */
export function HomeRowChooser(row: HomeWidgetProps) {
  switch (row.section) {
    case HOME_SCREEN_SECTIONS.FOR_YOU:
      return <ForYouRow title={row.title} section={row.section} />;
    case HOME_SCREEN_SECTIONS.POST_ONBOARD_FOR_YOU:
      return <PostOnboardingForYouRow title={row.title} section={row.section} />;
    default:
      return <HomeSectionRow {...row} />;
  }
}
