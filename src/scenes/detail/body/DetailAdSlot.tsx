import { useEffect } from 'react';
import { movieAdCodes, showAdCodes } from '@/components/ad/adUnits';
import { PageAdBox } from '@/components/ad/PageAdBox';
import { resetQuickFilterCount } from '@/store/quickFilterUse';

const FILM_TYPES = ['movie', 'short_film', 'documentary'];

/** The ad on the page of a title. */
export function DetailAdSlot({ contentType = 'movie' }: { contentType?: string }) {
  useEffect(() => {
    // For You reports to analytics how often quick filters were used. Like the ads on Home, this ad resets that count.
    void resetQuickFilterCount();
  }, []);
  const { mediumRectangle_1: unit } = FILM_TYPES.includes(contentType.toLowerCase())
    ? movieAdCodes
    : showAdCodes;
  return <PageAdBox unit={unit} page={contentType === 'show' ? 'show_detail' : 'movie_detail'} />;
}
