/** The `template_name` values that decide which widget Home shows. */
export const HOME_WIDGET_TEMPLATES = {
  HOMESCREEN_FEATURED_WIDGET: 'mix_search',
  HOMESCREEN_SUBSCRIPTION_PLANS_WIDGET: 'subscription_plan_list',
  SUBSCRIPTION_PLANS_WIDGET: 'providers',
  ADS_WIDGET: 'ads_widget',
  MOVIES_WIDGET: 'movies_widget',
  FEATURED_CARD_CAROUSEL: 'featured_card_carousel',
  NEWS_WIDGET: 'news_widget',
  REVIEWS_WIDGET: 'reviews_widget',
  INTERVIEWS_WIDGET: 'interviews_widget',
  LISTICLES_WIDGET: 'listicles_widget',
  SIGN_UP_WIDGET: 'sign_up_widget',
  PLUS_STREAMING_SERVICES: 'streaming_service_round_widget',
  QUIZ_WIDGET: 'Quiz_widget',
  PODCAST_WIDGET: 'Podcast_widget',
  PHOTOGALLERY_WIDGET: 'photogallery_widget',
} as const;

/** Known `section` values of Home widgets. */
export const HOME_SCREEN_SECTIONS = {
  FOR_YOU: 'widget_for_you',
  POST_ONBOARD_FOR_YOU: 'widget_post_onboarding_for_you',
  FEATURED: 'Featured',
  EDITORS_CHOICE: "Editor's Choice",
  NEWS: 'News',
  REVIEWS: 'Reviews',
  LISTICLES: 'Listicles',
  INTERVIEWS: 'Interviews',
  QUIZ: 'widget_quiz',
  PODCAST: 'widget_podcast',
  TRENDING: 'Trending',
} as const;
