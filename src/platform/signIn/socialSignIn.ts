/** The outcome of signing in with an Apple, Facebook or Google account. */
export type SocialSignInResult<Profile> =
  { status: 'signedIn'; profile: Profile } | { status: 'cancelled' | 'failed' | 'noProfile'; error: string };
