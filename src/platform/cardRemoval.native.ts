import type { ViewProps } from 'react-native';
import { announce } from './screenReader';

// On phones, screen readers move their focus to the next card automatically, so the app doesn't need to mark the cells.
export const CARD_CELL_PROPS: ViewProps = {};
export const prepareCardRemoval = (): ((message: string) => void) => announce;
