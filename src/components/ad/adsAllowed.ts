import { noteCaught } from '@/utils/caught';

/** Whether the server's switches, a record in JSON text, turn ads on for a page. */
export function adsAllowed(switches: string | null | undefined, page: string | undefined): boolean {
  if (!switches || !page) return false;
  try {
    return JSON.parse(switches)?.[page] === true;
  } catch (error) {
    noteCaught(error);
    return false;
  }
}
