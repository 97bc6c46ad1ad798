/** Stands for a missing picture. Picture components show their placeholder for it. */
export const NO_PICTURE = 'http://';

/**
 * Requests a small version from the image server, which has one width for all cards. `PosterImage` does so if it has a
 * width and a height. Banners and wide cards, whose stills may be on other servers, use `PlaceholderImage` directly and
 * load the full size.
 */
export const getWebpUrl = (width = 0, height = 0, url = 'https://'): string =>
  width && height ? `${url}?impolicy=strimzo-20210210&width=300` : url;

/** The logo URL of a service. The bare "https://" stands for a missing one. */
export const getLogoUrl = ({ logo_url }: { logo_url?: string | null }): string =>
  logo_url?.trim() || 'https://';
