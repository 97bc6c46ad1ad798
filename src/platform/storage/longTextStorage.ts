import { fallbackTo } from '@/utils/caughtErrors';
import type { DeviceStorage } from './deviceStorage';
import { createQueue } from './createQueue';

/** `write` saves several pairs in a single operation. */
type TextStore = {
  read(key: string): Promise<string | null>;
  write(pairs: readonly (readonly [key: string, text: string])[]): Promise<void>;
  remove(keys: readonly string[]): Promise<void>;
  keys(): Promise<readonly string[]>;
};

// In characters, which take up to three bytes each. Android can store entries of 2 MB and more, but can't read them.
const MAX_ENTRY_LENGTH = 300_000;
/** For split text, the main entry is this character and the number of pieces. JSON can't start with this character. */
const SPLIT_MARKER = '\u0001';
const getPieceKey = (key: string, index: number) => `${key}${SPLIT_MARKER}${index}`;

const isHighSurrogate = (code: number) => code >= 0xd800 && code < 0xdc00;

function splitText(text: string): string[] {
  const pieces: string[] = [];
  for (let start = 0; start < text.length;) {
    let end = start + MAX_ENTRY_LENGTH;
    // The two halves of a surrogate pair can't be saved separately.
    if (isHighSurrogate(text.charCodeAt(end - 1))) end--;
    pieces.push(text.slice(start, end));
    start = end;
  }
  return pieces;
}

/** Splits long text into several entries. */
export function createLongTextStorage(store: TextStore): DeviceStorage {
  const enqueue = createQueue();

  let pieceKeys: Promise<Set<string>> | undefined;
  /** The keys of all pieces on the phone or, if it can't list them, only of those saved since the app started. */
  const getKnownPieceKeys = () =>
    (pieceKeys ??= store
      .keys()
      .then((keys) => new Set(keys.filter((key) => key.includes(SPLIT_MARKER))), fallbackTo(new Set())));
  async function removePieces(key: string, firstIndex = 0) {
    const knownPieceKeys = await getKnownPieceKeys();
    const unusedKeys: string[] = [];
    for (let index = firstIndex; knownPieceKeys.has(getPieceKey(key, index)); index++)
      unusedKeys.push(getPieceKey(key, index));
    if (unusedKeys.length === 0) return;
    await store.remove(unusedKeys);
    unusedKeys.forEach((pieceKey) => knownPieceKeys.delete(pieceKey));
  }

  async function read(key: string): Promise<string | null> {
    const text = await store.read(key).catch((error) => {
      // Older releases didn't split long text. If an entry is too big to be read, treat it as missing.
      if (/too big/i.test(String(error))) return null;
      throw error;
    });
    if (!text?.startsWith(SPLIT_MARKER)) return text;
    const pieces = await Promise.all(
      Array.from({ length: Number(text.slice(1)) }, (_, index) => store.read(getPieceKey(key, index))),
    );
    return pieces.includes(null) ? null : pieces.join('');
  }

  async function write(pairs: readonly (readonly [string, string])[]) {
    const entries = pairs.map(([key, text]) => ({
      key,
      text,
      pieces: text.length > MAX_ENTRY_LENGTH ? splitText(text) : [],
    }));
    const knownPieceKeys = await getKnownPieceKeys();
    await store.write(
      entries.flatMap(({ key, text, pieces }) => [
        [key, pieces.length ? SPLIT_MARKER + pieces.length : text] as const,
        ...pieces.map((piece, index) => [getPieceKey(key, index), piece] as const),
      ]),
    );
    for (const { key, pieces } of entries) {
      pieces.forEach((_, index) => knownPieceKeys.add(getPieceKey(key, index)));
      await removePieces(key, pieces.length);
    }
  }

  return {
    get: (key) => enqueue(() => read(key)),
    getMany: (keys) =>
      enqueue(() =>
        Promise.all(keys.map(async (key): Promise<[string, string | null]> => [key, await read(key)])),
      ),
    set: (key, text) => enqueue(() => write([[key, text]])),
    setMany: (pairs) => enqueue(() => write(pairs)),
    remove: (key) =>
      enqueue(async () => {
        await store.remove([key]);
        await removePieces(key);
      }),
    keys: () => enqueue(async () => (await store.keys()).filter((key) => !key.includes(SPLIT_MARKER))),
  };
}
