export const slugify = (name) =>
  name
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, '-')
    .replace(/^-|-$/g, '');

/** Returns the key at the end of a path, such as "5f456c2aff9c" in "raat-pali/5f456c2aff9c". */
export const getLastSegment = (path) =>
  String(path ?? '')
    .split('/')
    .at(-1);
