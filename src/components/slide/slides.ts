import type { RankingEntry, SubscriptionPlan, TitleRecord } from '@/constants/records';
import { hasSameHost } from '@/utils/urls';

// What the slides of a carousel show, and where their banners lead.

/** Returns the title, match or tournament on a slide. */
export function getSlideTitle(entry: RankingEntry): TitleRecord | undefined {
  const titles: Record<string, TitleRecord | undefined> = {
    movie: entry.movie,
    documentary: entry.movie,
    show: entry.show,
    sport: entry.sport,
  };
  return entry.content_type ? titles[entry.content_type] : undefined;
}

export const getSlideImage = (entry: RankingEntry): string | undefined => {
  if (entry.content_type === 'banner') return entry.banner?.images?.[0];
  if (entry.content_type === 'subscription_plan')
    return entry.subscription_plan?.subscription_plan_background_image?.[0]?.image_url;
  const title = getSlideTitle(entry);
  return title?.sub_posters?.[0]?.image_url || title?.backdrops?.[0]?.url || title?.posters?.[0];
};

/** Words that distinguish links to articles from those to the app's pages. */
const ARTICLE_LINK_KEYWORDS = ['quiz', 'news', 'review', 'interview', 'listicle', 'web-stories', 'vlist'];

export type BannerTarget =
  | { kind: 'title'; seoKey: string }
  | { kind: 'plans' }
  | { kind: 'article'; link: string }
  | { kind: 'plan'; plan: SubscriptionPlan };

/**
 * Returns where a banner leads. The server identifies titles by their address on the staging site, and plans by their
 * code. Unknown links lead to the list of plans. `stagingSite` is "" if there is none.
 */
export function getBannerTarget(
  link: string,
  plans: readonly SubscriptionPlan[],
  stagingSite: string,
): BannerTarget {
  if (hasSameHost(link, stagingSite)) {
    // The link looks like "https://staging.example/movie/low-tide/42".
    const [, , , , name = '', id = ''] = link.split('/');
    return { kind: 'title', seoKey: `${name}/${id}` };
  }
  if (link === '/plans') return { kind: 'plans' };
  if (ARTICLE_LINK_KEYWORDS.some((word) => link.includes(word))) return { kind: 'article', link };
  return getPlanTarget(link, plans);
}

export function getPlanTarget(code: string | undefined, plans: readonly SubscriptionPlan[]): BannerTarget {
  const plan = code && plans.find(({ plan_code }) => plan_code === code);
  return plan ? { kind: 'plan', plan } : { kind: 'plans' };
}
