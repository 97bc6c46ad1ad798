import { fonts } from '@/theme/fonts';

// Metro turns a required face into its address.
const load = async ([name, address]: [string, unknown]) =>
  document.fonts.add(await new FontFace(name, `url("${String(address)}")`).load());

let loading: Promise<void> | undefined;

/** Ends when texts can be drawn in their faces, or when a face cannot be had. */
export const loadFonts = () =>
  (loading ??= Promise.all(Object.entries(fonts).map(load)).then(
    () => {},
    () => {},
  ));
