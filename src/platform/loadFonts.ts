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
  const addFont = (name: string, url: unknown, descriptors?: FontFaceDescriptors) =>
    document.fonts.add(new FontFace(name, `url("${String(url)}")`, descriptors));
  for (const [name, url] of Object.entries(fonts)) addFont(name, url);
  // Articles, for example, use the font weight 600, which browsers would otherwise fake with the regular font.
  addFont(Typography.FONT_FAMILY_REGULAR, fonts[Typography.FONT_FAMILY_BOLD], { weight: '600' });
  return Promise.all(INITIAL_FONTS.map((name) => document.fonts.load(`1em ${name}`)));
}

let loading: Promise<void> | undefined;

/** Resolves when the initial fonts have loaded, or when one of them has failed to load. */
export const loadFonts = () => (loading ??= startLoading().then(() => {}, logIfBug));
