function parsed(address: string): URL | undefined {
  try {
    return new URL(address);
  } catch {
    return undefined;
  }
}

/** The host of a web address, such as "www.strimzo.example". Anything else has none. */
export function hostOf(address: string): string | undefined {
  const url = parsed(address);
  return url && /^https?:$/.test(url.protocol) ? url.host : undefined;
}

/** Whether a page belongs to a site. A site's name can stand anywhere in the address of a stranger. */
export const isOnSite = (address: string, site: string): boolean => {
  const host = hostOf(site);
  return !!host && hostOf(address) === host;
};
