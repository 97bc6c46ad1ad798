import { actors, filmMakers, personCard } from '../catalogue/people.mjs';
import { providerOption, services } from '../catalogue/services.mjs';
import { titleWithKey } from '../catalogue/titles.mjs';
import { genres, languages, listed } from '../catalogue/vocabulary.mjs';

const savePreferences = ({ body, headers, state }) => {
  state.person(headers).preferences = body;
  return { message: 'Saved' };
};

/** Turns the stored ids back into the records that the pickers use. */
function preferenceRecord({ preferences }) {
  const chosen = (text, list, idOf = (entry) => entry._id) => {
    const ids = listed(text);
    return list.filter((entry) => ids.includes(idOf(entry)));
  };
  const titlesOf = (...texts) => texts.flatMap(listed).map(titleWithKey).filter(Boolean);
  const { movie = {}, show = {}, ...lists } = preferences;
  const personId = (person) => person.id;
  return {
    isOnboarded: true,
    language_pref: chosen(lists.language_pref, languages),
    provider_pref: chosen(lists.provider_pref, services.map(providerOption)),
    genre_pref: chosen(lists.genre_pref, genres),
    cast_pref: chosen(lists.cast_pref, actors, personId).map(personCard),
    crew_pref: chosen(lists.crew_pref, filmMakers, personId).map((person) => ({
      _id: person.id,
      crew: person.name,
      crew_url: personCard(person).headshot,
    })),
    movie_likes: titlesOf(movie.movie_likes),
    movie_dislikes: titlesOf(movie.movie_dislikes),
    show_likes: titlesOf(show.show_likes),
    show_dislikes: titlesOf(show.show_dislikes),
  };
}

const readPreferences = ({ params, state }) => {
  const person = state.personWithId(params.id.replaceAll('"', ''));
  return { data: person.preferences ? [preferenceRecord(person)] : [] };
};

export const accountRoutes = {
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
    state.person(headers).consent.whatsapp = !!body?.whatsAppNotification;
    return { status: 'success' };
  },
  'GET content/v2.1/web/user/whatsappConsentStatus': ({ headers, state }) => ({
    // Undefined until the user has chosen.
    whatsAppNotification: state.person(headers).consent.whatsapp,
  }),
  'POST content/v2.1/mobile/user/updateUserWhatsappConsentStatus': () => ({ message: 'Saved' }),

  'POST content/v3/mobile/user/auth/login': ({ body, state }) => {
    const { token, client_id, device_id, device_name, platform } = body ?? {};
    const person = state.personWithId(String(client_id));
    const others = person.devices.filter((device) => device.device_id !== device_id);
    person.devices = [
      { token, device_id, device_name, platform, login_at: new Date().toISOString() },
      ...others,
    ];
    return { data: { data: { isOnboarded: !!person.preferences } } };
  },
};
