import { accountRoutes } from './account.mjs';
import { editorialRoutes } from './editorial.mjs';
import { homeRoutes } from './home.mjs';
import { measurementRoutes } from './measurement.mjs';
import { pickerRoutes } from './pickers.mjs';
import { planRoutes } from './plans.mjs';
import { playbackRoutes } from './playback.mjs';
import { searchRoutes } from './search.mjs';
import { sportsRoutes } from './sports.mjs';
import { supportRoutes } from './support.mjs';
import { titleRoutes } from './titles.mjs';
import { userListRoutes } from './userLists.mjs';

export const contentRoutes = {
  ...accountRoutes,
  ...editorialRoutes,
  ...homeRoutes,
  ...measurementRoutes,
  ...pickerRoutes,
  ...planRoutes,
  ...playbackRoutes,
  ...searchRoutes,
  ...sportsRoutes,
  ...supportRoutes,
  ...titleRoutes,
  ...userListRoutes,
};
