// Much may fail, such as a server or a storage, and the app goes on without it. A mistake in the code would look just like
// that. So whoever catches an error hands it over here, and developers read where it comes from.

/** The browser's version is for looking, building and testing. On phones, builds for users have nothing of this. */
const IS_FOR_DEVELOPERS = __DEV__ || process.env.EXPO_OS === 'web';

/** What fails outside has errors of its own. Where one of these is expected all the same, its catch says why. */
const isMistake = (error: unknown): error is Error =>
  [TypeError, ReferenceError, RangeError].some((kind) => error instanceof kind);

const told = new WeakSet<Error>();

/** Tells of an error that nobody can have expected. A service that collects crashes would hear of it here. */
export function noteCaught(error: unknown): void {
  if (!IS_FOR_DEVELOPERS || !isMistake(error) || told.has(error)) return;
  told.add(error);
  console.error(error);
}

/** The same for an outside SDK. One that is set up wrongly says so here, and nowhere else. */
export function noteOutside(error: unknown): void {
  noteCaught(error);
  if (__DEV__ && !isMistake(error)) console.warn(error);
}

/** For a `catch` that goes on with something else: `storage.get(key).catch(otherwise(null))`. */
export const otherwise =
  <Other>(other: Other) =>
  (error: unknown): Other => {
    noteCaught(error);
    return other;
  };
