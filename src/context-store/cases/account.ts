import type { UserInfoRecord } from '@/constants/records';
import type { Cases } from '@/store/cases';
import { getDisplayName, signedOutProfile } from '@/store/shared/initialUserProfile';
import type { RecommendationOption } from '@/store/types';
import type { ContextActionType } from '../actions';
import type { StoreState } from '../types';

type NotificationKind = 'recommendations' | 'news' | 'newReleases';

const setNotification =
  (kind: NotificationKind, frequency: 'daily' | 'weekly') =>
  (state: StoreState, isOn: boolean): StoreState => ({
    ...state,
    notifications: { ...state.notifications, [kind]: { ...state.notifications[kind], [frequency]: isOn } },
  });
const setAllNotificationsFlag = (state: StoreState, all: boolean): StoreState => ({
  ...state,
  notifications: { ...state.notifications, all },
});

export const accountCases = {
  STORE_USER_INFORMATION: (state, user: UserInfoRecord | '') => {
    const { userName, userEmail, userNumber, userImage, userId, receiptData, isUserDummy } = user || {};
    return {
      ...state,
      userInfo: {
        userName: getDisplayName(userName),
        userEmail,
        userNumber,
        userImage,
        userId,
        receiptData,
        isUserDummy: !!isUserDummy,
      },
    };
  },
  // The sign-on server hasn't confirmed the sign-out, but the app has already signed the user out.
  ON_FAILURE_LOGOUT: (state) => ({ ...state, userProfile: { ...state.userProfile, ...signedOutProfile } }),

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

  // The payload, not the action type, says whether notifications are on.
  RECOMMENDATIONS_DAILY_ON: setNotification('recommendations', 'daily'),
  RECOMMENDATIONS_DAILY_OFF: setNotification('recommendations', 'daily'),
  RECOMMENDATIONS_WEEKLY_ON: setNotification('recommendations', 'weekly'),
  RECOMMENDATIONS_WEEKLY_OFF: setNotification('recommendations', 'weekly'),
  NEWS_DAILY_ON: setNotification('news', 'daily'),
  NEWS_DAILY_OFF: setNotification('news', 'daily'),
  NEWS_WEEKLY_ON: setNotification('news', 'weekly'),
  NEWS_WEEKLY_OFF: setNotification('news', 'weekly'),
  NEWRELEASE_DAILY_ON: setNotification('newReleases', 'daily'),
  NEWRELEASE_DAILY_OFF: setNotification('newReleases', 'daily'),
  NEWRELEASE_WEEKLY_ON: setNotification('newReleases', 'weekly'),
  NEWRELEASE_WEEKLY_OFF: setNotification('newReleases', 'weekly'),
  TURN_ON_ALL_NOTIFICATIONS: setAllNotificationsFlag,
  TURN_OFF_ALL_NOTIFICATIONS: setAllNotificationsFlag,
} satisfies Cases<StoreState, ContextActionType>;
