import type { TitleRecord } from '@/constants/records';
import { getTitleId } from './titleFacts';
import { isFreeOnYouTube } from './watchOptions';

/** Parameters for a title's page or quick view. `source` names the page or list that opens it. */
export function getTitleDetailParams(title: TitleRecord, source: string) {
  const watchOption = title.where_to_watch?.[0];
  return {
    id: getTitleId(title),
    seoKey: title.seo_url || '',
    contentType: title.content_type || 'movie',
    name: title.name || '',
    source,
    /** Despite the name, this is the whole watch option. */
    providerName: watchOption ?? null,
    providerId: watchOption?.provider?.id || watchOption?.provider?._id || null,
    showMovieAndTrailerButton: isFreeOnYouTube(title) && !!title.videos_trailers?.length,
    item: title,
  };
}

/** Parameters for the "Trailer" page, to play the first trailer of a title. `pageName` names the page that opens it. */
export const getTrailerParams = (title: TitleRecord, pageName: string) => ({
  movieId: getTitleId(title),
  selectedIndex: 0,
  pageName,
  contentType: title.content_type,
  movieOrShowName: title.name,
  item: title,
});
