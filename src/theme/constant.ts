import { color } from './colors';
import { moderateScale } from './scale';

export const constant = {
  DEFAULT_LANGUAGE: 'en',
  APP_LANGUAGE: 'appLanguage',

  BUTTON_BG: '#190E34',
  BUTTON_SELECT_BG: color.raisedButton,
  BUTTON_SELECT_FG: color.activeText,

  FONT_TYPE_REGULAR: 'regular',
  FONT_TYPE_BOLD: 'bold',
  FONT_TYPE_LIGHT: 'light',
  FONT_TYPE_MEDIUM: 'medium',
  FONT_TYPE_SEMI_BOLD: 'semiBold',
  FONT_TYPE_EXTRA_BOLD: 'extraBold',

  FONT_COLOR_REGULAR: '#BEB4D6',
  FONT_COLOR_HIGH_LIGHT: color.activeText,
  LOADER_COLOR: '#FD4376',
  MODERATE_60: moderateScale(60),
  DOT_ACTIVE_COLOR: '#EC3E6D',
  DOT_INACTIVE_COLOR: '#8D7CAA',

  FONT_SIZE_11: 11,
  FONT_SIZE_12: 12,
  FONT_SIZE_16: 16,
} as const;
