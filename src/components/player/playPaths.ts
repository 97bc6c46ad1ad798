import type { TitleRecord } from '@/constants/records';
import { findShortEnoughText } from '@/utils/title/titleEvents';
import { getPrimaryLanguage } from '@/utils/title/titleFacts';
import { getPriceType } from '@/utils/title/watchOptions';

const dropEnd = (text: string, length: number) => text.slice(0, -length);

/**
 * Returns the path that identifies a title in analytics events. If it's too long, shortens the names of the title and
 * service, so that the episode at the end isn't cut off.
 */
export function buildShortPath(
  name: string,
  service: string,
  buildPath: (name: string, service: string) => string,
): string {
  const shortName = name.slice(0, 25);
  return findShortEnoughText(
    buildPath(name, service),
    buildPath(shortName, service),
    buildPath(shortName, dropEnd(service, 10)),
  );
}

/** Returns what was played, such as "/show/Kadal/ZEE5/S1E2". */
export function getPlayEventAction(title: TitleRecord, episodeCode = ''): string {
  const { content_type, name = '', where_to_watch } = title;
  const service = where_to_watch?.[0]?.provider?.name ?? '';
  return buildShortPath(
    name,
    service,
    (shortName, shortService) => `/${content_type}/${shortName}/${shortService}/${episodeCode}`,
  );
}

/** How many characters to cut off the end of the topics if a label is too long. The numbers are tried in turn. */
const TOPIC_TRIM_LENGTHS = { title_play: [10], title_resume: [10, 20] };

/**
 * Returns the language, topics and price of a title, such as "/Tamil/Drama,Crime/paid". The topics are the genres of a
 * title, or the format and sport of a match.
 */
export function getPlayEventLabel(
  event: keyof typeof TOPIC_TRIM_LENGTHS,
  title: TitleRecord,
  topics: string,
): string {
  const buildLabel = (text: string) => `/${getPrimaryLanguage(title) ?? ''}/${text}/${getPriceType(title)}`;
  return findShortEnoughText(
    buildLabel(topics),
    ...TOPIC_TRIM_LENGTHS[event].map((length) => buildLabel(dropEnd(topics, length))),
  );
}
