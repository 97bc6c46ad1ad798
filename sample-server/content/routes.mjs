import { accountRoutes } from './account.mjs';
import { deleteAccountRoutes } from './deleteAccount.mjs';
import { deviceRoutes, unlessSignedOut } from './devices.mjs';
import { editorialRoutes } from './editorial.mjs';
import { homeRoutes } from './home.mjs';
import { measurementRoutes } from './measurement.mjs';
import { partnerPageRoutes } from './partnerPages.mjs';
import { peopleRoutes } from './people.mjs';
import { pickerRoutes } from './pickers.mjs';
import { planRoutes } from './plans.mjs';
import { purchaseRoutes } from './purchases.mjs';
import { playbackRoutes } from './playback.mjs';
import { purchasedAccountRoutes } from './purchasedAccount.mjs';
import { recommendationRoutes } from './recommendations.mjs';
import { searchRoutes } from './search.mjs';
import { sportsRoutes } from './sports.mjs';
import { supportRoutes } from './support.mjs';
import { titleRoutes } from './titles.mjs';
import { userListRoutes } from './userLists.mjs';

/** Requests about the user: plans, lists, devices and playback. */
const personal = {
  ...accountRoutes,
  ...deleteAccountRoutes,
  ...deviceRoutes,
  ...planRoutes,
  ...playbackRoutes,
  ...purchaseRoutes,
  ...userListRoutes,
};

export const contentRoutes = {
  ...Object.fromEntries(Object.entries(personal).map(([key, answer]) => [key, unlessSignedOut(answer)])),
  ...editorialRoutes,
  ...homeRoutes,
  ...measurementRoutes,
  ...partnerPageRoutes,
  ...peopleRoutes,
  ...pickerRoutes,
  ...purchasedAccountRoutes,
  ...recommendationRoutes,
  ...searchRoutes,
  ...sportsRoutes,
  ...supportRoutes,
  ...titleRoutes,
};
