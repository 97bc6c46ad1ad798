/** Stands for a missing image. Image components show their placeholder for it. */
export const NO_IMAGE = 'http://';
/** Also stands for a missing image. Image components try to load it, fail, and keep their placeholder. */
export const UNLOADABLE_IMAGE = 'https://';

/** Returns the URL of a small version of the image, or of the full-size image if `width` or `height` is missing. */
export const getWebpUrl = (width = 0, height = 0, url = UNLOADABLE_IMAGE): string =>
  width && height ? `${url}?impolicy=strimzo-20210210&width=300` : url;

/** The logo URL of a service, or `UNLOADABLE_IMAGE`. */
export const getLogoUrl = ({ logo_url }: { logo_url?: string | null }): string =>
  logo_url?.trim() || UNLOADABLE_IMAGE;
