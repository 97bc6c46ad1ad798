import { corvidApi } from '@/api/corvidApi';
import { actionDispatch, contextStore } from '@/context-store/contextStore';
import type { SupportPagesRecord } from '@/context-store/types';

/** Loads the URLs of the support pages, or keeps the old ones on failure. Returns whether the server responded. */
export async function loadSupportPages(): Promise<boolean> {
  actionDispatch('INITIATE_FETCH_SUPPORT_PAGES', {});
  const { data: response } = await corvidApi.getSupportPages();
  const [pages] = response?.data?.results ?? [];
  if (pages) actionDispatch('FETCH_SUPPORT_PAGES_SUCCESS', pages);
  else actionDispatch('FETCH_SUPPORT_PAGES_FAILURE', {});
  return !!response?.data;
}

/** Loads the URLs first if startup couldn't. */
export async function getSupportPageUrls(): Promise<SupportPagesRecord> {
  const getLoadedUrls = () => contextStore.getState().supportPages?.data ?? {};
  if (!Object.keys(getLoadedUrls()).length) await loadSupportPages();
  return getLoadedUrls();
}
