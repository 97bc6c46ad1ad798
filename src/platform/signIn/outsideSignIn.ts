/** The outcome of signing in with an outside account, which never rejects. */
export type OutsideSignIn<Profile> =
  { status: 'signedIn'; profile: Profile } | { status: 'cancelled' | 'failed' | 'noProfile'; error: string };
