import { createRandom } from '../catalogue/random.mjs';

/**
 * The colours of pictures: the sky from top to horizon, the sun, the land from far to near, and the text (`ink` or
 * `accent`). Scenes also use `accent` for details, such as lit windows.
 */
export const PALETTES = {
  night: {
    sky: ['#070B24', '#2C2A66', '#8A5A9E'],
    sun: '#FBE8C0',
    land: ['#35316B', '#1E1D4B', '#0B0C26'],
    ink: '#FFFFFF',
    accent: '#FFC75A',
  },
  ember: {
    sky: ['#1F070D', '#9C2A16', '#FF8A3C'],
    sun: '#FFE09A',
    land: ['#8E2A1B', '#511316', '#1C070C'],
    ink: '#FFF3DC',
    accent: '#FFC24B',
  },
  dawn: {
    sky: ['#43295B', '#E9686A', '#FFD79A'],
    sun: '#FFF3CF',
    land: ['#B9505F', '#71305A', '#2B1637'],
    ink: '#FFF7E6',
    accent: '#FFD98A',
  },
  teal: {
    sky: ['#03191F', '#0F5A60', '#8FD3B6'],
    sun: '#F0FFE6',
    land: ['#1B6A6B', '#0C3F47', '#04191F'],
    ink: '#F4FFF6',
    accent: '#FFB347',
  },
  rose: {
    sky: ['#7A2653', '#F0738A', '#FFD3B8'],
    sun: '#FFF6E5',
    land: ['#C44D78', '#7E2C5E', '#37133A'],
    ink: '#FFFFFF',
    accent: '#FFE3A3',
  },
  gold: {
    sky: ['#3A1606', '#B8651B', '#FFD271'],
    sun: '#FFF6D0',
    land: ['#9A5014', '#5B2A0D', '#230F06'],
    ink: '#FFEFC4',
    accent: '#FFD45E',
  },
  violet: {
    sky: ['#0C0322', '#4A1A9A', '#E08BFF'],
    sun: '#E9F7FF',
    land: ['#51249B', '#2A1060', '#0D0424'],
    ink: '#FFFFFF',
    accent: '#6CF3FF',
  },
  moss: {
    sky: ['#050D09', '#1E4430', '#A9C48A'],
    sun: '#EFFFD0',
    land: ['#2D5A3B', '#163423', '#060F0A'],
    ink: '#F1FFE6',
    accent: '#D6F26B',
  },
  steel: {
    sky: ['#0A1420', '#35506B', '#B8CBD8'],
    sun: '#FFFFFF',
    land: ['#43607A', '#22384D', '#0B1622'],
    ink: '#FFFFFF',
    accent: '#FF5A4E',
  },
  mustard: {
    sky: ['#E79A12', '#FFC845', '#FFE9A8'],
    sun: '#FFFDF0',
    land: ['#D9731A', '#A8431C', '#4A1A1C'],
    ink: '#FFF9E8',
    accent: '#FFE27A',
  },
  neon: {
    sky: ['#12022F', '#6A0F8E', '#FF3F8E'],
    sun: '#FFD0F0',
    land: ['#6B1590', '#370A5C', '#12022B'],
    ink: '#FFFFFF',
    accent: '#3CF2E0',
  },
  sea: {
    sky: ['#07264A', '#1F7FB2', '#BDEBEE'],
    sun: '#FFFBE0',
    land: ['#2478A6', '#12496F', '#062339'],
    ink: '#FFFFFF',
    accent: '#FFDB70',
  },
  paper: {
    sky: ['#F3E7CF', '#F0DFC0', '#EBD3AB'],
    sun: '#D8322B',
    land: ['#D98C5F', '#B03A2E', '#27201F'],
    ink: '#FFF6E3',
    accent: '#FFD45E',
  },
};

/** Always picks the same palette for the same name, so that a picture keeps its colours. */
export const pickPalette = (name, paletteNames = Object.keys(PALETTES)) =>
  PALETTES[createRandom(`cover ${name}`).pick(paletteNames)];
