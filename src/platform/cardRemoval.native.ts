import type { ViewProps } from 'react-native';
import { announce } from './screenReader';

export const CARD_CELL_PROPS: ViewProps = {};

/** On phones, screen readers move their focus to the next card automatically. */
export const prepareCardRemoval = (): ((message: string) => void) => announce;
