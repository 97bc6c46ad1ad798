import { LightTextButton, type LightTextButtonProps } from '../button/LightTextButton';

type SeeAllTextProps = Omit<LightTextButtonProps, 'title'> & { text?: string };

export const SeeAllText = ({ text, ...button }: SeeAllTextProps) => (
  <LightTextButton {...button} title={text} />
);
