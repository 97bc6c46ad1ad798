/** Stands in for a missing picture; picture components answer it with their placeholder. */
export const NO_PICTURE = 'http://';

/**
 * Asks the picture server for a small version; it has one width for every card. `PosterImage` does so where it has a width
 * and a height. Banners, and wide cards, whose stills can lie on other servers, go straight to `PlaceholderImage`: they come
 * whole.
 */
export const getWebpUrl = (width = 0, height = 0, url = 'https://'): string =>
  width && height ? `${url}?impolicy=strimzo-20210210&width=300` : url;

/** The logo of a service. The bare "https://" stands for a missing one. */
export const logoAddress = ({ logo_url }: { logo_url?: string | null }): string =>
  logo_url?.trim() || 'https://';
