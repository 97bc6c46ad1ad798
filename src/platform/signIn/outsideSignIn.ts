/** How a sign-in with an outside account ended. It never rejects. */
export type OutsideSignIn<Profile> =
  { status: 'signedIn'; profile: Profile } | { status: 'cancelled' | 'failed' | 'noProfile'; error: string };
