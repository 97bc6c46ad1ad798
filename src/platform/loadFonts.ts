import { fonts } from '@/theme/fonts';
import { Typography } from '@/theme/typography';
import { logIfBug } from '@/utils/caughtErrors';

/** Nearly all text uses these fonts. The browser loads the others on first use. */
const INITIAL_FONTS = [
  Typography.FONT_FAMILY_REGULAR,
  Typography.FONT_FAMILY_MEDIUM,
  Typography.FONT_FAMILY_BOLD,
];

function startLoading(): Promise<unknown> {
  // Metro turns a required font into its URL.
  const add = (name: string, address: unknown, more?: FontFaceDescriptors) =>
    document.fonts.add(new FontFace(name, `url("${String(address)}")`, more));
  for (const [name, address] of Object.entries(fonts)) add(name, address);
  // Keeps the browser from faking bold text with the regular font, on web pages and in the phone's own UI.
  add(Typography.FONT_FAMILY_REGULAR, fonts[Typography.FONT_FAMILY_BOLD], { weight: '600' });
  return Promise.all(INITIAL_FONTS.map((name) => document.fonts.load(`1em ${name}`)));
}

let loading: Promise<void> | undefined;

/** Resolves when the main fonts have loaded, or when one has failed. */
export const loadFonts = () => (loading ??= startLoading().then(() => {}, logIfBug));
