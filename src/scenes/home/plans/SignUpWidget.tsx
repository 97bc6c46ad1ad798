import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { useSelector } from 'react-redux';
import type { RootState } from '@/store/rootReducers';
import { getUserData } from '@/store/selectors';
import { SignUpBanner } from './SignUpBanner';

/** Invites guests to create an account, until they close it. */
export function SignUpWidget() {
  const isSignedIn = useSelector((state: RootState) => !!getUserData(state).isLogin);
  const [isOpen, setIsOpen] = useState(true);
  if (isSignedIn || !isOpen) return null;
  return <SignUpBanner closeSignUp={() => setIsOpen(false)} mainContainer={styles.place} />;
}

const styles = StyleSheet.create({ place: { marginTop: 10, marginBottom: -5 } });
