import { color, withOpacity } from '@/theme/colors';

const UNKNOWN = {
  text: 'Password strength',
  color: withOpacity(color.captionText, 0.15),
  width: '0%',
} as const;
const weak = (width: `${number}%`) => ({ text: 'Weak Password', color: color.pink, width }) as const;

/** Indexed by how many of the five rules are met. */
const STRENGTHS = [
  UNKNOWN,
  UNKNOWN,
  UNKNOWN,
  weak('40%'),
  weak('60%'),
  { text: 'Good Password', color: color.activeText, width: '80%' },
] as const;

/** A password that the pages would reject, such as one with a space, is never called good. */
export const passwordStrength = (rulesMet: number, isAccepted: boolean) =>
  STRENGTHS[isAccepted ? rulesMet : Math.min(rulesMet, 4)];
