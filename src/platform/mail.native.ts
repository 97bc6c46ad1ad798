import { openLink } from './links';

export const composeMail = (link: string): Promise<void> => openLink(link);
