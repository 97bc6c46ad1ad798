import { idFor, slug } from './random.mjs';

/**
 * Streaming services: the partners in our plans (named as the app knows them), free video, and competitors.
 * `look` is how art/signs.mjs draws the logo. Titles are assigned at random, and one more service would move two
 * hundred, including some that tests use. So give a new service its own: `titles: ['Sivappu Signal', 'Kaval Maram']`.
 */
const SERVICES = [
  { name: 'ZEE5', partner: true, look: { colours: ['#8230C6', '#F2557A'], face: 'heading' } },
  // Plans with this service open live sports. The app identifies it by its ID.
  {
    name: 'SonyLIV',
    id: '5f456c2aff9ccd034434e6fd',
    partner: true,
    look: { colours: ['#1B2A6B', '#F5A623'], face: 'plain' },
  },
  { name: 'Sun NXT', partner: true, look: { colours: ['#F26B1D', '#F7C52B'], face: 'heading' } },
  { name: 'Lionsgate Play', partner: true, look: { colours: ['#12151C', '#D9A441'], face: 'roman' } },
  { name: 'ShemarooMe', partner: true, look: { colours: ['#E4183A', '#FF7A59'], face: 'script' } },
  // Its trailers come from the player service. The app identifies it by its ID.
  {
    name: 'DocuBay',
    id: '5f456c2aff9ccd034434e728',
    partner: true,
    look: { colours: ['#0C2B3A', '#28C2B8'], face: 'plain' },
  },
  { name: 'Curiosity Stream', partner: true, look: { colours: ['#F7B500', '#F26A1B'], face: 'plain' } },
  { name: 'ShortsTV', partner: true, look: { colours: ['#111111', '#FFDD00'], face: 'narrow' } },
  { name: 'Fuse+', partner: true, look: { colours: ['#FF3D7F', '#7A2BFF'], face: 'heading' } },
  { name: 'Dust', partner: true, look: { colours: ['#050A14', '#5CE1FF'], face: 'narrow' } },
  { name: 'Hallmark Movies Now', partner: true, look: { colours: ['#5B2A86', '#B987D6'], face: 'roman' } },
  { name: 'Tastemade+', partner: true, look: { colours: ['#0F6B4F', '#9BE15D'], face: 'heading' } },
  { name: 'YouTube', free: true, look: { colours: ['#E3120B', '#FF4B3E'], face: 'plain' } },
  { name: 'Lumora', look: { colours: ['#0A1B4D', '#4C7DFF'], face: 'roman' } },
  { name: 'Reelbazaar', look: { colours: ['#3B0B4F', '#FF5E9C'], face: 'poster' } },
  { name: 'Tarang', look: { colours: ['#00505C', '#24D3C5'], face: 'script' } },
  { name: 'Kathaflix', look: { colours: ['#4A0E0E', '#FF6B3D'], face: 'heading' } },
  { name: 'Pixelwala', look: { colours: ['#101820', '#B4F461'], face: 'narrow' } },
  { name: 'Northlight', look: { colours: ['#13294B', '#A7D8FF'], face: 'plain' } },
  { name: 'Chalchitra Plus', look: { colours: ['#2B1A05', '#FFB84C'], face: 'poster' } },
  { name: 'Arena Live', look: { colours: ['#06351E', '#2BE37B'], face: 'heading' } },
  // Closed last year. Its offers are still in the records, but no screen may list them.
  { name: 'Bioscoop', closed: true, look: { colours: ['#333333', '#999999'], face: 'roman' } },
  // No longer sold, but still plays for users whose plan includes it.
  { name: 'Jharokha', unsold: true, look: { colours: ['#4A2C0B', '#E8B04B'], face: 'script' } },
];

export const services = SERVICES.map((service, order) => {
  const key = slug(service.name);
  return { id: idFor('service', key), ...service, order, key, strimzoId: idFor('service-strimzo', key) };
});

const isOpen = (service) => !service.closed && !service.unsold;
export const openServices = services.filter(isOpen);
export const partners = services.filter((service) => service.partner);
export const serviceNamed = (name) => services.find((service) => service.name === name);

/** Returns the path of a title on the service's own site. */
export const partnerPath = (service, key) => `/site/partner/${service.key}/${key}`;

export const logoOf = (service) => `/images/logos/${service.key}.png`;

/** A service as it appears in titles, plans and rankings. Rankings add its number of titles. */
export const providerRecord = (service, counts) => ({
  _id: service.id,
  id: service.id,
  strimzo_id: service.strimzoId,
  name: service.name,
  provider: service.name,
  logo_url: logoOf(service),
  icon_url: logoOf(service),
  status: isOpen(service),
  seourl: service.key,
  ...counts,
});

/** A service as it appears in pickers. */
export const providerOption = (service) => ({
  _id: service.id,
  strimzo_id: service.strimzoId,
  provider: service.name,
  logo_url: logoOf(service),
});
