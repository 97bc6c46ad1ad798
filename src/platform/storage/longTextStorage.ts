import { fallbackTo } from '@/utils/caughtErrors';
import type { DeviceStorage } from './deviceStorage';
import { createQueue } from './createQueue';

/** The phone's key-value store. Several pairs are written in a single operation. */
type TextStore = {
  read(key: string): Promise<string | null>;
  write(pairs: readonly (readonly [key: string, text: string])[]): Promise<void>;
  remove(keys: readonly string[]): Promise<void>;
  keys(): Promise<readonly string[]>;
};

// Android can't read back an entry of 2 MB, and a character takes up to three bytes.
const MAX_ENTRY_LENGTH = 300_000;
/** Stored in place of a long text, followed by the number of pieces. JSON never starts this way. */
const SPLIT_MARKER = '\u0001';
const pieceKey = (key: string, place: number) => `${key}${SPLIT_MARKER}${place}`;

const isHighSurrogate = (code: number) => code >= 0xd800 && code < 0xdc00;

function splitText(text: string): string[] {
  const pieces: string[] = [];
  for (let start = 0; start < text.length;) {
    let end = start + MAX_ENTRY_LENGTH;
    // The two halves of a surrogate pair can't be stored separately.
    if (isHighSurrogate(text.charCodeAt(end - 1))) end--;
    pieces.push(text.slice(start, end));
    start = end;
  }
  return pieces;
}

/** Stores texts of any length, and serves requests in the order in which they are made. */
export function createLongTextStorage(shelf: TextStore): DeviceStorage {
  const next = createQueue();

  let known: Promise<Set<string>> | undefined;
  /** The keys of all pieces on the phone. */
  const pieces = () =>
    (known ??= shelf
      .keys()
      .then((keys) => new Set(keys.filter((key) => key.includes(SPLIT_MARKER))), fallbackTo(new Set())));
  async function removePieces(key: string, from = 0) {
    const all = await pieces();
    const spare: string[] = [];
    for (let place = from; all.has(pieceKey(key, place)); place++) spare.push(pieceKey(key, place));
    if (spare.length === 0) return;
    await shelf.remove(spare);
    spare.forEach((piece) => all.delete(piece));
  }

  async function read(key: string): Promise<string | null> {
    const text = await shelf.read(key).catch((reason) => {
      // An entry that an older release stored in one piece can never be read, so it may be overwritten.
      if (/too big/i.test(String(reason))) return null;
      throw reason;
    });
    if (!text?.startsWith(SPLIT_MARKER)) return text;
    const parts = await Promise.all(
      Array.from({ length: Number(text.slice(1)) }, (_, place) => shelf.read(pieceKey(key, place))),
    );
    return parts.includes(null) ? null : parts.join('');
  }

  async function write(pairs: readonly (readonly [string, string])[]) {
    const split = pairs.map(([key, text]) => ({
      key,
      text,
      parts: text.length > MAX_ENTRY_LENGTH ? splitText(text) : [],
    }));
    const all = await pieces();
    await shelf.write(
      split.flatMap(({ key, text, parts }) => [
        [key, parts.length ? SPLIT_MARKER + parts.length : text] as const,
        ...parts.map((part, place) => [pieceKey(key, place), part] as const),
      ]),
    );
    for (const { key, parts } of split) {
      parts.forEach((_, place) => all.add(pieceKey(key, place)));
      await removePieces(key, parts.length);
    }
  }

  return {
    get: (key) => next(() => read(key)),
    getMany: (keys) =>
      next(() =>
        Promise.all(keys.map(async (key): Promise<[string, string | null]> => [key, await read(key)])),
      ),
    set: (key, text) => next(() => write([[key, text]])),
    setMany: (pairs) => next(() => write(pairs)),
    remove: (key) =>
      next(async () => {
        await shelf.remove([key]);
        await removePieces(key);
      }),
    keys: () => next(async () => (await shelf.keys()).filter((key) => !key.includes(SPLIT_MARKER))),
  };
}
