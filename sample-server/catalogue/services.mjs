import { createId } from './random.mjs';
import { slugify } from './slugs.mjs';

/**
 * Streaming services: the partners in our plans, YouTube, and competitors. The app recognises partners by name. Most
 * titles get random services from this list, so a new one would change many titles, including some that tests use. To
 * prevent this, give a new service a fixed list of titles: `titles: ['Sivappu Signal', 'Kaval Maram']`.
 */
const SERVICES = [
  { name: 'ZEE5', partner: true, logo: { colours: ['#8230C6', '#F2557A'], font: 'heading' } },
  // Only plans that include this service cover live sports. The app identifies the service by its ID.
  {
    name: 'SonyLIV',
    id: '5f456c2aff9ccd034434e6fd',
    partner: true,
    logo: { colours: ['#1B2A6B', '#F5A623'], font: 'plain' },
  },
  { name: 'Sun NXT', partner: true, logo: { colours: ['#F26B1D', '#F7C52B'], font: 'heading' } },
  { name: 'Lionsgate Play', partner: true, logo: { colours: ['#12151C', '#D9A441'], font: 'roman' } },
  { name: 'ShemarooMe', partner: true, logo: { colours: ['#E4183A', '#FF7A59'], font: 'script' } },
  // The app loads the trailers of this service with a separate request. It identifies the service by its ID.
  {
    name: 'DocuBay',
    id: '5f456c2aff9ccd034434e728',
    partner: true,
    logo: { colours: ['#0C2B3A', '#28C2B8'], font: 'plain' },
  },
  { name: 'Curiosity Stream', partner: true, logo: { colours: ['#F7B500', '#F26A1B'], font: 'plain' } },
  { name: 'ShortsTV', partner: true, logo: { colours: ['#111111', '#FFDD00'], font: 'narrow' } },
  { name: 'Fuse+', partner: true, logo: { colours: ['#FF3D7F', '#7A2BFF'], font: 'heading' } },
  { name: 'Dust', partner: true, logo: { colours: ['#050A14', '#5CE1FF'], font: 'narrow' } },
  { name: 'Hallmark Movies Now', partner: true, logo: { colours: ['#5B2A86', '#B987D6'], font: 'roman' } },
  { name: 'Tastemade+', partner: true, logo: { colours: ['#0F6B4F', '#9BE15D'], font: 'heading' } },
  { name: 'YouTube', free: true, logo: { colours: ['#E3120B', '#FF4B3E'], font: 'plain' } },
  { name: 'Lumora', logo: { colours: ['#0A1B4D', '#4C7DFF'], font: 'roman' } },
  { name: 'Reelbazaar', logo: { colours: ['#3B0B4F', '#FF5E9C'], font: 'poster' } },
  { name: 'Tarang', logo: { colours: ['#00505C', '#24D3C5'], font: 'script' } },
  { name: 'Kathaflix', logo: { colours: ['#4A0E0E', '#FF6B3D'], font: 'heading' } },
  { name: 'Pixelwala', logo: { colours: ['#101820', '#B4F461'], font: 'narrow' } },
  { name: 'Northlight', logo: { colours: ['#13294B', '#A7D8FF'], font: 'plain' } },
  { name: 'Chalchitra Plus', logo: { colours: ['#2B1A05', '#FFB84C'], font: 'poster' } },
  { name: 'Arena Live', logo: { colours: ['#06351E', '#2BE37B'], font: 'heading' } },
  // This service has closed. Some titles still list it, but the app must not show it.
  { name: 'Bioscoop', closed: true, logo: { colours: ['#333333', '#999999'], font: 'roman' } },
  // This service is no longer sold, but it still plays titles for users whose plan includes it.
  { name: 'Jharokha', discontinued: true, logo: { colours: ['#4A2C0B', '#E8B04B'], font: 'script' } },
];

export const services = SERVICES.map((service, order) => {
  const key = slugify(service.name);
  return {
    id: createId('service', key),
    ...service,
    order,
    key,
    strimzoId: createId('service-strimzo', key),
  };
});

const isAvailable = (service) => !service.closed && !service.discontinued;
export const availableServices = services.filter(isAvailable);
export const partners = services.filter((service) => service.partner);
export const findService = (name) => services.find((service) => service.name === name);

/** Returns the path of a title on the service's own website. */
export const getWatchPath = (service, key) => `/site/partner/${service.key}/${key}`;

export const getLogoPath = (service) => `/images/logos/${service.key}.png`;

/** A service's record in titles, plans and rankings. `titleCounts` adds how many titles it has. */
export const toProviderRecord = (service, titleCounts) => ({
  _id: service.id,
  id: service.id,
  strimzo_id: service.strimzoId,
  name: service.name,
  provider: service.name,
  logo_url: getLogoPath(service),
  icon_url: getLogoPath(service),
  status: isAvailable(service),
  seourl: service.key,
  ...titleCounts,
});

/** A service's record in pickers. */
export const toProviderOption = (service) => ({
  _id: service.id,
  strimzo_id: service.strimzoId,
  provider: service.name,
  logo_url: getLogoPath(service),
});
