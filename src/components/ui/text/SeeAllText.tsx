import { LightTextButton, type LightTextButtonProps } from '../button/LightTextButton';

type SeeAllTextProps = Omit<LightTextButtonProps, 'title'> & { text?: string };

export const SeeAllText = ({ text, ...buttonProps }: SeeAllTextProps) => (
  <LightTextButton {...buttonProps} title={text} />
);
