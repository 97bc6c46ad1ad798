import type { UserInfoRecord } from '@/constants/records';
import type { Cases } from '@/store/cases';
import { shownName, signedOut } from '@/store/shared/userProfileStart';
import type { RecommendationOption } from '@/store/types';
import type { ContextText } from '../actions';
import type { StoreState } from '../types';

type Kind = 'recommendations' | 'news' | 'newReleases';

const notify =
  (kind: Kind, often: 'daily' | 'weekly') =>
  (state: StoreState, isOn: boolean): StoreState => ({
    ...state,
    notifications: { ...state.notifications, [kind]: { ...state.notifications[kind], [often]: isOn } },
  });
const notifyOfAll = (state: StoreState, all: boolean): StoreState => ({
  ...state,
  notifications: { ...state.notifications, all },
});

/** The signed-in user's details and settings. */
export const accountCases = {
  STORE_USER_INFORMATION: (state, user: UserInfoRecord | '') => {
    const { userName, userEmail, userNumber, userImage, userId, receiptData, isUserDummy } = user || {};
    return {
      ...state,
      userInfo: {
        userName: shownName(userName),
        userEmail,
        userNumber,
        userImage,
        userId,
        receiptData,
        isUserDummy: !!isUserDummy,
      },
    };
  },
  ON_FAILURE_LOGOUT: (state) => ({ ...state, userProfile: { ...state.userProfile, ...signedOut } }),

  /** Only one option can be selected across all sections. A second tap clears it. */
  UPDATE_RE_SETTINGS: (state, { item }: { item: Pick<RecommendationOption, 'type'>; section?: string }) => ({
    ...state,
    recommendationsSettings: {
      ...state.recommendationsSettings,
      data: state.recommendationsSettings.data.map((section) => ({
        ...section,
        data: section.data.map((option) => ({
          ...option,
          selected: option.type === item.type && !option.selected,
        })),
      })),
    },
  }),

  // The payload says whether it's on or off, not the event's name.
  RECOMMENDATIONS_DAILY_ON: notify('recommendations', 'daily'),
  RECOMMENDATIONS_DAILY_OFF: notify('recommendations', 'daily'),
  RECOMMENDATIONS_WEEKLY_ON: notify('recommendations', 'weekly'),
  RECOMMENDATIONS_WEEKLY_OFF: notify('recommendations', 'weekly'),
  NEWS_DAILY_ON: notify('news', 'daily'),
  NEWS_DAILY_OFF: notify('news', 'daily'),
  NEWS_WEEKLY_ON: notify('news', 'weekly'),
  NEWS_WEEKLY_OFF: notify('news', 'weekly'),
  NEWRELEASE_DAILY_ON: notify('newReleases', 'daily'),
  NEWRELEASE_DAILY_OFF: notify('newReleases', 'daily'),
  NEWRELEASE_WEEKLY_ON: notify('newReleases', 'weekly'),
  NEWRELEASE_WEEKLY_OFF: notify('newReleases', 'weekly'),
  TURN_ON_ALL_NOTIFICATIONS: notifyOfAll,
  TURN_OFF_ALL_NOTIFICATIONS: notifyOfAll,
} satisfies Cases<StoreState, ContextText>;
