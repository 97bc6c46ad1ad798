import type { ViewProps } from 'react-native';
import { announce } from './screenReader';

// On phones, screen readers move their focus to the next card automatically, so the cells don't have to be found.
export const CARD_CELL_PROPS: ViewProps = {};
export const prepareCardRemoval = (): ((message: string) => void) => announce;
