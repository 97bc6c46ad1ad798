import { accountHeaders } from '@/account/accountHeaders';
import { signedInUserId } from '@/account/currentUser';
import { constUrls } from '@/api/constUrls';
import { pageInShape, plainRequest } from '@/api/plainRequest';
import { paged, titleRecord } from '@/constants/records';
import { listOf } from '@/constants/shapes';
import { noteCaught } from '@/utils/caught';
import { gridAnswer } from './gridAnswer';

const similarTitles = paged({ result: listOf(titleRecord) });

/** Loads all titles similar to the given one. The server treats everything except films as series. */
export async function loadSimilarTitles(titleId: string, contentType = '') {
  const kind = contentType.toLowerCase() === 'movie' ? 'movie' : 'show';
  const headers = await accountHeaders(signedInUserId());
  try {
    const request = plainRequest.get(constUrls.mediaProgressV2(titleId, kind), { headers });
    return gridAnswer((await pageInShape(similarTitles, request)).result);
  } catch (error) {
    noteCaught(error);
    return undefined;
  }
}
