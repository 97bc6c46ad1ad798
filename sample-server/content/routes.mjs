import { accountRoutes } from './account.mjs';
import { deleteAccountRoutes } from './deleteAccount.mjs';
import { deviceRoutes, refuseIfSignedOut } from './devices.mjs';
import { editorialRoutes } from './editorial.mjs';
import { homeRoutes } from './home.mjs';
import { analyticsRoutes } from './analytics.mjs';
import { partnerPageRoutes } from './partnerPages.mjs';
import { peopleRoutes } from './people.mjs';
import { pickerRoutes } from './pickers.mjs';
import { planRoutes } from './plans.mjs';
import { purchaseRoutes } from './purchases.mjs';
import { playbackRoutes } from './playback.mjs';
import { guestAccountRoutes } from './guestAccount.mjs';
import { recommendationRoutes } from './recommendations.mjs';
import { searchRoutes } from './search.mjs';
import { sportsRoutes } from './sports.mjs';
import { supportRoutes } from './support.mjs';
import { titleRoutes } from './titles.mjs';
import { userListRoutes } from './userLists.mjs';

/** Routes for user data, which refuse devices that were signed out remotely. */
const userRoutes = {
  ...accountRoutes,
  ...deleteAccountRoutes,
  ...deviceRoutes,
  ...planRoutes,
  ...playbackRoutes,
  ...purchaseRoutes,
  ...userListRoutes,
};

export const contentRoutes = {
  ...Object.fromEntries(
    Object.entries(userRoutes).map(([key, handler]) => [key, refuseIfSignedOut(handler)]),
  ),
  ...editorialRoutes,
  ...homeRoutes,
  ...analyticsRoutes,
  ...partnerPageRoutes,
  ...peopleRoutes,
  ...pickerRoutes,
  ...guestAccountRoutes,
  ...recommendationRoutes,
  ...searchRoutes,
  ...sportsRoutes,
  ...supportRoutes,
  ...titleRoutes,
};
