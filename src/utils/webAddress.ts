const WEB_ADDRESS = /[-a-zA-Z0-9@:%._+~#=]{2,256}\.[a-z]{2,6}\b/;

/** Whether the text holds something that looks like a web address. */
export const isValidURL = (text?: string | null): boolean => !!text && WEB_ADDRESS.test(text);

/** Anybody may have written an id, and it ends up in addresses and in the page of the player. */
export const isYouTubeId = (id: string): boolean => /^[\w-]{11}$/.test(id);

/** The forms in which YouTube writes the addresses of videos. */
const VIDEO_ADDRESSES = [
  /\byoutu\.be\/([\w-]+)/i,
  /\byoutube(?:-nocookie)?\.com\/(?:.*\/)?(?:embed|live|shorts|v)\/([\w-]+)/i,
  /\byoutube\.com\/.*[?&]v=([\w-]+)/i,
];
/** They stand where an id would, and are as long as one. */
const NO_VIDEOS = ['videoseries', 'live_stream'];

/** The id of a YouTube video, or false when the address leads to none, such as that of a playlist. */
export function matchYoutubeURL(url?: string | null): string | false {
  const ids = VIDEO_ADDRESSES.map((address) => address.exec(url ?? '')?.[1]);
  return ids.find((id) => id && isYouTubeId(id) && !NO_VIDEOS.includes(id)) ?? false;
}

/** The link that has opened a page. It comes as a text when it starts the app, and as a record later. */
export const linkOfEvent = (event: unknown): string =>
  typeof event === 'string' ? event : String((event as { url?: string } | undefined)?.url ?? '');

function decoded(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch (_notEncoded) {
    return text;
  }
}

/** The pairs of a link's query, such as "title=Top%20Picks", as they are written there. */
export const queryPairs = (link: string): string[] =>
  link.split('#')[0].split('?').slice(1).join('?').split('&').filter(Boolean);

/** What the pairs say of a name, such as "Top Picks"; "" when they say nothing. */
export const valueIn = (pairs: readonly string[], name: string): string =>
  decoded(
    (pairs.find((pair) => pair.startsWith(`${name}=`))?.slice(name.length + 1) ?? '').replaceAll('+', ' '),
  );

function parsed(address: string): URL | undefined {
  try {
    return new URL(address);
  } catch (_noAddress) {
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
