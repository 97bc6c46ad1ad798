import { fonts } from '@/theme/fonts';
import { Typography } from '@/theme/typography';
import { noteCaught } from '@/utils/caught';

/** Nearly every text is in one of these. The browser loads the other faces when a text first uses them. */
const FACES_OF_START = [
  Typography.FONT_FAMILY_REGULAR,
  Typography.FONT_FAMILY_MEDIUM,
  Typography.FONT_FAMILY_BOLD,
];

function startLoading(): Promise<unknown> {
  // Metro turns a required face into its address.
  const add = (name: string, address: unknown, more?: FontFaceDescriptors) =>
    document.fonts.add(new FontFace(name, `url("${String(address)}")`, more));
  for (const [name, address] of Object.entries(fonts)) add(name, address);
  // Else the browser smears the regular letters where a page or the phone itself writes in bold.
  add(Typography.FONT_FAMILY_REGULAR, fonts[Typography.FONT_FAMILY_BOLD], { weight: '600' });
  return Promise.all(FACES_OF_START.map((name) => document.fonts.load(`1em ${name}`)));
}

let loading: Promise<void> | undefined;

/** Ends when texts can be drawn in their faces, or when a face cannot be had. */
export const loadFonts = () => (loading ??= startLoading().then(() => {}, noteCaught));
