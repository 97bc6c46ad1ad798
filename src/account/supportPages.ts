import { corvidApi } from '@/api/corvidApi';
import { actionDispatch } from '@/context-store/contextStore';

/** Asks for the addresses of help, and tells whether there was an answer. Without one, those of the last one stay. */
export async function loadSupportPages(): Promise<boolean> {
  actionDispatch('INITIATE_FETCH_SUPPORT_PAGES', {});
  const { data: answer } = await corvidApi.getSupportPages();
  const [pages] = answer?.data?.results ?? [];
  if (pages) actionDispatch('FETCH_SUPPORT_PAGES_SUCCESS', pages);
  else actionDispatch('FETCH_SUPPORT_PAGES_FAILURE', {});
  return !!answer?.data;
}
