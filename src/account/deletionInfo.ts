import { bodyInShape } from '@/api/plainRequest';
import { deletionProductInfo, deletionReason } from '@/constants/records';
import { listOf, record } from '@/constants/shapes';
import { storeFeedBackList, storeProductInfo } from '@/store/actions/user';
import { store } from '@/store/store';
import { feedbackInfo, productInfo } from './plans/subscriptionService';

const reasonsAnswer = record({ data: listOf(deletionReason) });
const productsAnswer = record({ data: deletionProductInfo });

/** Brings what the pages of account deletion show. Open them only when this has worked. */
export async function loadDeletionInfo(): Promise<void> {
  const { data: feedBackList = [] } = bodyInShape(reasonsAnswer, await feedbackInfo());
  store.dispatch(storeFeedBackList({ feedBackList }));
  const { data: productList = {} } = bodyInShape(productsAnswer, await productInfo());
  store.dispatch(storeProductInfo({ productList }));
}
