import { useState } from 'react';
import { corvidApi } from '@/api/corvidApi';
import type { RankingEntry } from '@/constants/records';
import { getContentLanguages } from '@/context-store/contentLanguages';
import { useLoad } from '@/platform/useLoad';

const fetchTrailerEntries = () =>
  corvidApi.getSectionData({
    module_name: 'Home',
    // iOS uses the same list.
    platform: 'android',
    section: 'widget_trailers',
    limit: 50,
    language: getContentLanguages(),
  });

/** The request in flight. All cards of a row share it, because they mount together. */
let pendingRequest: ReturnType<typeof fetchTrailerEntries> | undefined;

/** Returns the first 50 trailers from the server. A Home row only has the first few of them. */
export function useTrailerEntries(): RankingEntry[] {
  const [entries, setEntries] = useState<RankingEntry[]>([]);
  useLoad(async () => {
    pendingRequest ??= fetchTrailerEntries().finally(() => (pendingRequest = undefined));
    const { data: response } = await pendingRequest;
    if (response?.data) setEntries(response.data.rank ?? []);
    return !!response;
  });
  return entries;
}
