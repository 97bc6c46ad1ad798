const WEB_ADDRESS = /[-a-zA-Z0-9@:%._+~#=]{2,256}\.[a-z]{2,6}\b/;

/** Whether the text holds something that looks like a web address. */
export const isValidURL = (text?: string | null): boolean => !!text && WEB_ADDRESS.test(text);

// The id follows the last of the forms in which the service writes its addresses.
const VIDEO_ID = /^.*(?:youtu\.be\/|v\/|\/u\/\w\/|embed\/|watch\?)\??v?=?([^#&?]*)/;

/** Anybody may have written an id, and it ends up in addresses and in the page of the player. */
export const isYouTubeId = (id: string): boolean => /^[\w-]{11}$/.test(id);

/** The id of a YouTube video, or false when the address leads to none. */
export function matchYoutubeURL(url?: string | null): string | false {
  const id = VIDEO_ID.exec(url ?? '')?.[1];
  return !!id && isYouTubeId(id) && id;
}

/** Asks the picture server for a small version; it has one width for every card. */
export const getWebpUrl = (width = 0, height = 0, url = 'https://'): string =>
  width && height ? `${url}?impolicy=strimzo-20210210&width=300` : url;

/** The logo of a service. The bare "https://" stands for a missing one. */
export const logoAddress = ({ logo_url }: { logo_url?: string | null }): string =>
  logo_url?.trim() || 'https://';

/** The link that has opened a page. It comes as a text when it starts the app, and as a record later. */
export const linkOfEvent = (event: unknown): string =>
  typeof event === 'string' ? event : String((event as { url?: string } | undefined)?.url ?? '');
