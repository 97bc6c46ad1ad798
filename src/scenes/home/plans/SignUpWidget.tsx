import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { useIsSignedIn } from '@/account/currentUser';
import { SignUpBanner } from './SignUpBanner';

/** Invites guests to create an account, until they close it. */
export function SignUpWidget() {
  const isSignedIn = useIsSignedIn();
  const [isOpen, setIsOpen] = useState(true);
  if (isSignedIn || !isOpen) return null;
  return <SignUpBanner closeSignUp={() => setIsOpen(false)} mainContainer={styles.place} />;
}

const styles = StyleSheet.create({ place: { marginTop: 10, marginBottom: -5 } });
