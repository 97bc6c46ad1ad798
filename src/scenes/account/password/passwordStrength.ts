import { color, withOpacity } from '@/theme/colors';

const NOT_RATED = {
  text: 'Password strength',
  color: withOpacity(color.captionText, 0.15),
  width: '0%',
} as const;
const createWeakRating = (width: `${number}%`) =>
  ({ text: 'Weak Password', color: color.highlight, width }) as const;

/** Indexed by how many of the five rules are met. */
const STRENGTHS = [
  NOT_RATED,
  NOT_RATED,
  NOT_RATED,
  createWeakRating('40%'),
  createWeakRating('60%'),
  { text: 'Good Password', color: color.activeText, width: '80%' },
] as const;

type PasswordCheck = { metRuleCount: number; isAccepted: boolean };

/** A password that isn't accepted, such as one with a space, is never rated as good. */
export const getPasswordStrength = ({ metRuleCount, isAccepted }: PasswordCheck) =>
  STRENGTHS[isAccepted ? metRuleCount : Math.min(metRuleCount, 4)];
