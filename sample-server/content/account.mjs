import { actors, filmmakers, toShortPersonRecord } from '../catalogue/people.mjs';
import { toProviderOption, services } from '../catalogue/services.mjs';
import { findTitle } from '../catalogue/titles.mjs';
import { genres, languages } from '../catalogue/languagesAndGenres.mjs';
import { parseLowerCaseList } from './parseLowerCaseList.mjs';

const savePreferences = ({ body, headers, state }) => {
  state.getUser(headers).preferences = body;
  return { message: 'Saved' };
};

/** Converts the stored IDs into the records that the pickers use. */
function createPreferenceRecord({ preferences }) {
  const pickSelected = (idList, list, getId = (entry) => entry._id) => {
    const ids = parseLowerCaseList(idList);
    return list.filter((entry) => ids.includes(getId(entry)));
  };
  const findTitles = (idList) => parseLowerCaseList(idList).map(findTitle).filter(Boolean);
  const { movie = {}, show = {}, ...selections } = preferences;
  const getPersonId = (person) => person.id;
  return {
    isOnboarded: true,
    language_pref: pickSelected(selections.language_pref, languages),
    provider_pref: pickSelected(selections.provider_pref, services.map(toProviderOption)),
    genre_pref: pickSelected(selections.genre_pref, genres),
    cast_pref: pickSelected(selections.cast_pref, actors, getPersonId).map(toShortPersonRecord),
    crew_pref: pickSelected(selections.crew_pref, filmmakers, getPersonId).map((person) => ({
      _id: person.id,
      crew: person.name,
      crew_url: toShortPersonRecord(person).headshot,
    })),
    movie_likes: findTitles(movie.movie_likes),
    movie_dislikes: findTitles(movie.movie_dislikes),
    show_likes: findTitles(show.show_likes),
    show_dislikes: findTitles(show.show_dislikes),
  };
}

const readPreferences = ({ params, state }) => {
  // The app may send the ID as JSON, with quotes.
  const user = state.getUserById(params.id.replaceAll('"', ''));
  return { data: user.preferences ? [createPreferenceRecord(user)] : [] };
};

export const accountRoutes = {
  // Despite its name, this returns which pages show ads.
  'POST content/v3/mobile/user/v2/first-seen': () => ({
    data: {
      ads: {
        home: true,
        for_you: true,
        movie_detail: true,
        show_detail: true,
        news_detail: true,
        review_detail: true,
        listicle_detail: true,
        cast_detail: true,
        crew_detail: true,
      },
    },
  }),
  'PUT content/v3/mobile/user/preferred-data': savePreferences,
  'PUT content/v3/mobile/user/auth/preferred-data': savePreferences,
  'GET content/v3/mobile/user/auth/data/:id': readPreferences,
  'GET content/v3/mobile/user/data/:id': readPreferences,

  'POST content/v2.1/web/user/whatsappConsent': ({ body, headers, state }) => {
    state.getUser(headers).consent.whatsapp = !!body?.whatsAppNotification;
    return { status: 'success' };
  },
  'GET content/v2.1/web/user/whatsappConsentStatus': ({ headers, state }) => ({
    // Undefined until the user has given or refused consent.
    whatsAppNotification: state.getUser(headers).consent.whatsapp,
  }),
  'POST content/v2.1/mobile/user/updateUserWhatsappConsentStatus': () => ({ message: 'Saved' }),

  'POST content/v3/mobile/user/auth/login': ({ body, state }) => {
    const { token, client_id, device_id, device_name, platform } = body ?? {};
    const user = state.getUserById(String(client_id));
    const otherDevices = user.devices.filter((device) => device.device_id !== device_id);
    user.devices = [
      { token, device_id, device_name, platform, login_at: new Date().toISOString() },
      ...otherDevices,
    ];
    return { data: { data: { isOnboarded: !!user.preferences } } };
  },
};
