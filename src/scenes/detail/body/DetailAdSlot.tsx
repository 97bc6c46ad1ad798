import { useEffect } from 'react';
import { movieAdCodes, showAdCodes } from '@/components/ad/adUnits';
import { PageAdBox } from '@/components/ad/PageAdBox';
import { resetQuickFilterCount } from '@/store/quickFilterUsage';

const FILM_TYPES = ['movie', 'short_film', 'documentary'];

export function DetailAdSlot({ contentType = 'movie' }: { contentType?: string }) {
  useEffect(() => {
    // Like the ads on Home, this one resets the count of used quick filters, which analytics events report.
    void resetQuickFilterCount();
  }, []);
  const { mediumRectangle_1: unit } = FILM_TYPES.includes(contentType.toLowerCase())
    ? movieAdCodes
    : showAdCodes;
  return <PageAdBox unit={unit} page={contentType === 'show' ? 'show_detail' : 'movie_detail'} />;
}
