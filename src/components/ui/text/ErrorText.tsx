import { useContext, useEffect, useEffectEvent } from 'react';
import { AccessibilityInfo, type TextProps } from 'react-native';
import { NavigationContext } from '@react-navigation/native';
import { AppText, type AppTextProps } from './AppText';

/** Says what went wrong, aloud too for whoever hears the screen. What a banner says as well is an `AppText`. */
export function ErrorText({ text, ...look }: AppTextProps) {
  const page = useContext(NavigationContext);
  const tellPhone = useEffectEvent(() => {
    if (text && page?.isFocused() !== false) AccessibilityInfo.announceForAccessibility(`${text}`);
  });
  // Browsers read out an alert that appears or changes by themselves.
  useEffect(() => tellPhone(), [text]);
  return <AppText {...look} text={text} textProps={ALERT} />;
}

const ALERT: TextProps = { accessibilityRole: 'alert' };
