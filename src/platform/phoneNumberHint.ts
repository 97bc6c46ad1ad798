/** Lets the person pick one of the phone's own numbers. Rejects when they pick none. Android only. */
export async function ask(): Promise<string> {
  throw new Error('A browser knows no phone number');
}
