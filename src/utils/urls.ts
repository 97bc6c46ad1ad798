const URL_PATTERN = /[-a-zA-Z0-9@:%._+~#=]{2,256}\.[a-z]{2,6}\b/;

/** Whether the text contains something that looks like a URL. */
export const isValidURL = (text?: string | null): boolean => !!text && URL_PATTERN.test(text);

/** Validates IDs, which may come from untrusted links, before they get into URLs and the player's HTML. */
export const isYouTubeId = (id: string): boolean => /^[\w-]{11}$/.test(id);

const YOUTUBE_VIDEO_PATTERNS = [
  /\byoutu\.be\/([\w-]+)/i,
  /\byoutube(?:-nocookie)?\.com\/(?:.*\/)?(?:embed|live|shorts|v)\/([\w-]+)/i,
  /\byoutube\.com\/.*[?&]v=([\w-]+)/i,
];
/** Words that replace the video ID in URLs of playlists and live streams. They're just as long as an ID. */
const NON_VIDEO_IDS = ['videoseries', 'live_stream'];

/** Returns the ID of a YouTube video, or false for other URLs, such as those of playlists. */
export function matchYoutubeURL(url?: string | null): string | false {
  const ids = YOUTUBE_VIDEO_PATTERNS.map((pattern) => pattern.exec(url ?? '')?.[1]);
  return ids.find((id) => id && isYouTubeId(id) && !NON_VIDEO_IDS.includes(id)) ?? false;
}

/** The link in the `event` parameter of a page, or "" if no link opened the page. */
export const getLinkFromEvent = (event: unknown): string =>
  typeof event === 'string' ? event : String((event as { url?: string } | undefined)?.url ?? '');

function tryDecode(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch (_notEncoded) {
    return text;
  }
}

/** The pairs of a link's query, such as "title=Top%20Picks", still encoded. */
export const getQueryPairs = (link: string): string[] =>
  link.split('#')[0].split('?').slice(1).join('?').split('&').filter(Boolean);

/** The decoded value of a query parameter, such as "Top Picks", or "" if it's missing. */
export const getQueryValue = (pairs: readonly string[], name: string): string =>
  tryDecode(
    (pairs.find((pair) => pair.startsWith(`${name}=`))?.slice(name.length + 1) ?? '').replaceAll('+', ' '),
  );

function tryParseUrl(url: string): URL | undefined {
  try {
    return new URL(url);
  } catch (_notUrl) {
    return undefined;
  }
}

/** The host of a web URL, such as "www.strimzo.example". Undefined for anything else. */
export function getHost(url: string): string | undefined {
  const parsed = tryParseUrl(url);
  return parsed && /^https?:$/.test(parsed.protocol) ? parsed.host : undefined;
}

/** Whether a URL belongs to a site. Compares hosts, because the URLs of other sites may also contain its name. */
export const hasSameHost = (url: string, site: string): boolean => {
  const host = getHost(site);
  return !!host && getHost(url) === host;
};
