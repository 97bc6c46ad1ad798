export type SocialSignInResult<Profile> =
  { status: 'signedIn'; profile: Profile } | { status: 'cancelled' | 'failed' | 'noProfile'; error: string };
