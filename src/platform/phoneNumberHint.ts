/** Lets the user pick one of the phone's own numbers. Rejects if they pick none. Android only. */
export async function ask(): Promise<string> {
  throw new Error('A browser knows no phone number');
}
