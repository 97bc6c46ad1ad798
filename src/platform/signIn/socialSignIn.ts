/** The outcome of signing in with an outside account, which never rejects. */
export type SocialSignIn<Profile> =
  { status: 'signedIn'; profile: Profile } | { status: 'cancelled' | 'failed' | 'noProfile'; error: string };
