import { getAccountHeaders } from '@/account/accountHeaders';
import { getSignedInUserId } from '@/account/currentUser';
import { constUrls } from '@/api/constUrls';
import { getBodyOrThrow, httpRequest } from '@/api/httpRequest';
import { paged, titleRecord } from '@/constants/records';
import { listOf } from '@/constants/shapes';
import { logIfBug } from '@/utils/caughtErrors';
import { toEntryPage } from './toEntryPage';

const similarTitlesResponse = paged({ result: listOf(titleRecord) });

/** Fetches all titles similar to the given one. The server treats everything except films as series. */
export async function fetchSimilarTitles(titleId: string, contentType = '') {
  const movieOrShow = contentType.toLowerCase() === 'movie' ? 'movie' : 'show';
  const headers = await getAccountHeaders(getSignedInUserId());
  try {
    // Despite its name, this URL is the one for similar titles.
    const request = httpRequest.get(constUrls.mediaProgressV2(titleId, movieOrShow), { headers });
    return toEntryPage((await getBodyOrThrow(similarTitlesResponse, request)).result);
  } catch (error) {
    logIfBug(error);
    return undefined;
  }
}
