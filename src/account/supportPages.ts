import { corvidApi } from '@/api/corvidApi';
import { actionDispatch, contextStore } from '@/context-store/contextStore';
import type { SupportPagesRecord } from '@/context-store/types';

/** Asks for the addresses of help, and tells whether there was an answer. Without one, those of the last one stay. */
export async function loadSupportPages(): Promise<boolean> {
  actionDispatch('INITIATE_FETCH_SUPPORT_PAGES', {});
  const { data: answer } = await corvidApi.getSupportPages();
  const [pages] = answer?.data?.results ?? [];
  if (pages) actionDispatch('FETCH_SUPPORT_PAGES_SUCCESS', pages);
  else actionDispatch('FETCH_SUPPORT_PAGES_FAILURE', {});
  return !!answer?.data;
}

/** The addresses of help. What the start of the app could not have is asked for again. */
export async function supportPages(): Promise<SupportPagesRecord> {
  const known = () => contextStore.getState().supportPages?.data ?? {};
  if (!Object.keys(known()).length) await loadSupportPages();
  return known();
}
