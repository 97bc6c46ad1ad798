import { accountRoutes } from './account.mjs';
import { deleteAccountRoutes } from './deleteAccount.mjs';
import { deviceRoutes } from './devices.mjs';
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

export const contentRoutes = {
  ...accountRoutes,
  ...deleteAccountRoutes,
  ...deviceRoutes,
  ...editorialRoutes,
  ...homeRoutes,
  ...measurementRoutes,
  ...partnerPageRoutes,
  ...peopleRoutes,
  ...pickerRoutes,
  ...planRoutes,
  ...purchaseRoutes,
  ...playbackRoutes,
  ...purchasedAccountRoutes,
  ...recommendationRoutes,
  ...searchRoutes,
  ...sportsRoutes,
  ...supportRoutes,
  ...titleRoutes,
  ...userListRoutes,
};
