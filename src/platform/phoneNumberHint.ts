/** Lets the user choose one of the phone's own numbers. Rejects if they choose none. Android only. */
export async function request(): Promise<string> {
  throw new Error('Browsers have no phone number');
}
