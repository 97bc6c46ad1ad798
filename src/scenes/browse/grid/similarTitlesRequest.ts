import { signedInUserId } from '@/account/currentUser';
import { authStorage } from '@/api/authStorage';
import { constUrls } from '@/api/constUrls';
import { appAuthorization } from '@/api/httpClients';
import { pageInShape, plainRequest } from '@/api/plainRequest';
import { paged, titleRecord } from '@/constants/records';
import { listOf } from '@/constants/shapes';
import { gridAnswer } from './gridAnswer';

const similarTitles = paged({ result: listOf(titleRecord) });

/** All titles like the given one. For the server, everything but a film is a series. */
export async function loadSimilarTitles(titleId: string, contentType = '') {
  const kind = contentType.toLowerCase() === 'movie' ? 'movie' : 'show';
  const headers = {
    'Content-Type': 'application/json',
    client_id: signedInUserId(),
    Authorization: appAuthorization,
    auth: await authStorage.getAuthToken(),
  };
  try {
    const request = plainRequest.get(constUrls.mediaProgressV2(titleId, kind), {
      headers,
    });
    return gridAnswer((await pageInShape(similarTitles, request)).result);
  } catch {
    return undefined;
  }
}
