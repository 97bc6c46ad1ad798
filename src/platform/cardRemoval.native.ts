import type { ViewProps } from 'react-native';
import { announce } from './screenReader';

export const CARD_CELL: ViewProps = {};

/** On phones, screen readers move on to the next card by themselves. */
export const prepareCardRemoval = (): ((news: string) => void) => announce;
