import type { TitleRecord } from '@/constants/records';

/** What one page of a title knows. */
export type TitlePageState = {
  /** From the opener at first, and complete once `isDataLoaded`. */
  titleData: TitleRecord;
  /** The server has answered, in one way or the other. */
  isDataLoaded: boolean;
  hasError: boolean;
  errorMessage: string;
  /** null while they are on their way. */
  similarTitles: TitleRecord[] | null;
};

export type TitlePageEvent =
  | { type: 'otherTitleOpened'; title: TitleRecord }
  | { type: 'loadStarted' }
  | { type: 'titleArrived'; title: TitleRecord }
  | { type: 'nothingArrived' }
  | { type: 'loadFailed'; message: string }
  /** Somebody has liked, saved or hidden the title, here or elsewhere. */
  | { type: 'titleMarked'; title: TitleRecord }
  | { type: 'similarRequested' }
  | { type: 'similarArrived'; titles: TitleRecord[] };

export const titlePageAtStart = (title: TitleRecord = {}): TitlePageState => ({
  titleData: title,
  isDataLoaded: false,
  hasError: false,
  errorMessage: '',
  similarTitles: null,
});

export function titlePageAfter(state: TitlePageState, event: TitlePageEvent): TitlePageState {
  switch (event.type) {
    case 'otherTitleOpened':
      return titlePageAtStart(event.title);
    case 'loadStarted':
      return { ...state, isDataLoaded: false };
    case 'titleArrived':
      return { ...state, titleData: event.title, isDataLoaded: true, hasError: false };
    case 'nothingArrived':
      // The opener's card still tells something; a page without any title would stay blank.
      return { ...state, isDataLoaded: true, hasError: !state.titleData.name };
    case 'loadFailed':
      return { ...state, isDataLoaded: true, hasError: true, errorMessage: event.message };
    case 'titleMarked':
      return { ...state, titleData: event.title };
    case 'similarRequested':
      return { ...state, similarTitles: null };
    case 'similarArrived':
      return { ...state, similarTitles: event.titles };
  }
}
